/*
 * Runs the benchmarks, or one measurement that wants a process of its own when the arguments ask
 * for it. Such a call returns before the library sees the command line. Otherwise the library runs
 * what its flags select, and an error in one benchmark becomes exit code 1 although the others
 * finish.
 */
#include "benches/Bench.h"
#include "benches/StartBench.h"
#include "benches/game/world/LongGameBench.h"

#include <algorithm>
#include <memory>
#include <string_view>

namespace {

/// Shows the figures as ever, and notes whether one is missing.
class Table : public benchmark::BenchmarkReporter {
public:
	bool isWhole = true;

	bool ReportContext(const Context &context) override { return shown->ReportContext(context); }
	void ReportRuns(const std::vector<Run> &runs) override {
		// Runs arrive in several calls, so one error has to stick: true, false, true ends as
		// false.
		isWhole &= std::ranges::none_of(runs, &Run::error_occurred);
		shown->ReportRuns(runs);
	}
	void Finalize() override { shown->Finalize(); }

private:
	std::unique_ptr<BenchmarkReporter> shown{benchmark::CreateDefaultDisplayReporter()};
};

} // namespace

int main(int count, char **arguments) {
	if (count == 2 && std::string_view(arguments[1]) == MeasureStartOption) return MeasureStart();
	if (count == 3)
		for (std::string_view option : {MeasureTourOption, MeasureDrawnTourOption})
			if (arguments[1] == option) return MeasureTour(arguments[2], option == MeasureDrawnTourOption);
	benchmark::Initialize(&count, arguments);
	if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 1;
	Table table;
	benchmark::RunSpecifiedBenchmarks(&table);
	benchmark::Shutdown();
	return table.isWhole ? 0 : 1;
}
