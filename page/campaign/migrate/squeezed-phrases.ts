/**
 * Phrases that the earliest saves hold without their blanks. Each is known by its own letters, so
 * an entry can only put blanks in.
 */
export const SQUEEZED = `
await delivery after breakfast
because food stock
because one pair
because previous finish passed
forge asset
operational asset
ore composition
sample input
weigh input
wholesale offer
int smith
lb coal
new knives
long rest
abilities ready
smith proficiency remains
transaction complete
lb reservation released
full batch usage
reservation released
piece geometry
not diagnosed
old coupon preserved
obtain new separately labeled
standing weekly order
verifies repaired edges
discuss steel hammer design
tally quarry road
no active hostiles
reusable bag holds separately labeled new baseline
old references remain at forge
quality more consistent after extra
retained mass loss
more consistent test pieces
usable iron offcuts
dry charcoal packet
one ordinary backup knife from each guard
twelve unfired compatible bolts
not reclaiming expended bolts
unverified robbery watch clue
matched slow heat
remains unqualified for normal recipes
sample masses
marked reddish seam
from adjacent marked gray face
all fuel stored covered
empty inventory row removed
coins from goblins and camp
incorporated into asset
relative yield
existing hearth
confounds results
vs additional consolidation
improved consistent test pieces
failed quality
stored covered
time order fulfilled
fixed average
preserving damage
repeat lighting
for identifying need for matched test
drop crossbow
positions unchanged
b does not act after
remaining enemy positions
guards near rock gap
fails passive
both guards alerted
a has not acted
ft ahead still unrecovered
ft from ridge approach into gap
a dead skips round
damage hits despite cover
b holds position
am reclaims all
removes reservations
duplicated material income
xp from looting
wagon tally shows
wagon marks and rough words
suggests road watch
satchel returned qty
salvage iron estimate
walk between buyers
exchange gear
for selling loot
commissioned order
zero charcoal row removed
new knives unsold
guaranteed buyers
transfer is not income
safely stored
charcoal positive again
seven knives unsold
all seven potentially placed for
trial status ready
round trip to forge
at bessa bench
if completed comparison
yields useful results
and slow warming schedule
a cracked more
inventory formula
to include all new transactions
collect seven knives at forge and deliver
does not prove
not credit usable iron
or unlock recipe until repeatable quality
discussion no
supervised lab time
scheduled tomorrow if accepted
split new coupons
matched test pieces
work and cooled
while holding other steps constant
against one changed refining step
usable yield unproven
hypotheses remain unresolved
beside existing hearth
wet masonry drying
recommended for comparing
visual coupon
does not provide
yield measurement
first useful commissioning
location may expand
in this discussion
uses small test pieces
taught small assays
prove impurity
produce automatic usable metal
after commissioning
and collects kit
four hours build reviewed prefired rack
beside hearth
kit components including balance
hardware included
station lighting alone
consumes one portion
uneven cross sections
old fracture edges
prevent reliable comparison
reliable comparison needs equally shaped
present coupons
too irregular
effects from old flaws
remaining one fragment
and thickness
using station rack
rather than eyeballing
not select only intact pieces
or hammer defects away
shaped pieces
first prepare three uniform control bars
usable offcuts
included within allocated quarter pound
preserve current
taught small assay method
then prepare equal
if material allows
if bars crack before test
heat sequence
bend sequence and record sheet
change one factor at
geometry controlled does not guarantee success or impurity diagnosis
take empty reusable
leave all retained coupons
failed comparison
approves another paired test sample
adjacent gray face
same marked locations as prior comparative
fresh untested raw ore
return trip one hour
resources stated previously
not validated
older coupons
loss recorded
xp for planning
request fresh
split into two
follows known assay
not improvise unknown flux
success means
sound repeatable bar
not only more metal
if quality improves with lower retained mass
record tradeoff
cause claim requires more evidence
own bench estimate
consumables unquoted
only variant awaits discussion
equipment list
bessa approves
only variation
consolidation cycle
on comparison lot
existing taught method
alloy additive
charge for advice
handling follow
demonstration notes
cut match bars
receive fresh
follows prior assay
adds reviewed controlled consolidation cycle
cycle lot about
more consistent edge behavior
tradeoff supported
specific chemistry
all older references preserved
checks chest hinge pattern
hessa workshop tool chest
until specific design built
current stocks
actual current values
final food portion
historical catalog
metallurgy assay
by advance arrangement
commissions accepted
earning commission
jory physical stock
normal future weekly capacity
quiet afternoon
productive work
dry bagged hardwood charcoal
weighed and unloaded by
fuel stored covered
unpaid balance
jory seller physical
allows batch efficiency
with individual grip fitting included
does not apply
payment or combat stat
completed without unexpected interruption
secure grips fitted to sizing notes
consistent finish
not shown in held inventory
provided measurements
failed finish rework
failed quality check requires
unexpected interruption
xp not yet posted
unaccepted and not extended
each different wear
she provides client owned picks
nothing handed over
receives two client worn picks
total one hour of breaks
different repairs
cutting edges restored
fit corrected
zero quantity source items not shown
check repaired edges
accept two picks
tempering capability unlocked
treated equipment projects using appropriate graded materials
automatic refined ore
grade unconfirmed
results not yet reported
remaining known hostiles
tally unverified
demand filled
ordinary iron headed hammer
hammer demand filled
order fulfilled
standing repeat demand
kitchen order fulfilled
wholesale order fulfilled
seller physical
week subject to weather
`
  .trim()
  .split("\n");
