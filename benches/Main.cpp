#include "benches/StartBench.h"

#include <benchmark/benchmark.h>

#include <string_view>

int main(int count, char **arguments) {
	if (count == 2 && std::string_view(arguments[1]) == MeasureStartOption) return MeasureStart();
	benchmark::Initialize(&count, arguments);
	if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 1;
	benchmark::RunSpecifiedBenchmarks();
	benchmark::Shutdown();
}
