#include "benches/StartBench.h"
#include "benches/game/world/LongGameBench.h"

#include <benchmark/benchmark.h>

#include <string_view>

int main(int count, char **arguments) {
	if (count == 2 && std::string_view(arguments[1]) == MeasureStartOption) return MeasureStart();
	if (count == 3)
		for (std::string_view option : {MeasureTourOption, MeasureDrawnTourOption})
			if (arguments[1] == option) return MeasureTour(arguments[2], option == MeasureDrawnTourOption);
	benchmark::Initialize(&count, arguments);
	if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 1;
	benchmark::RunSpecifiedBenchmarks();
	benchmark::Shutdown();
}
