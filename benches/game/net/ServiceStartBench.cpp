#include "benches/Bench.h"
#include "tests/TempFolder.h"

namespace {

/// The real program on an empty data folder, from its start through one frame to its end.
void Start(benchmark::State &state, const std::string &options) {
	auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "keldmoor";
	for (auto _ : state) {
		TempFolder data;
		std::string command = "echo wait 0.01 | '" + program.string() + "' --headless --driven --data " + data.path +
		                      options + " >/dev/null";
		if (std::system(command.c_str()) != 0) return state.SkipWithError("the game did not start");
	}
}

/// May take 200 ms longer than its baseline.
void Start_WithTheService(benchmark::State &state) { Start(state, ""); }
BENCHMARK(Start_WithTheService)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(10);

void Start_WithTheService_baseline_Offline(benchmark::State &state) { Start(state, " --offline"); }
BENCHMARK(Start_WithTheService_baseline_Offline)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(10);

} // namespace
