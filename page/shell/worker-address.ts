export { workerAddress } from "../kit/worker-address";
