#pragma once

#include <benchmark/benchmark.h>

#include <exception>

/// For all benches, in place of the library's header: with that alone, one that throws ends the whole program. Here it
/// says why it could not be measured, and the others go on.
template<class Measure> auto OrSayWhyNot(Measure measure) {
	return [measure](benchmark::State &state) {
		try {
			measure(state);
		} catch (const std::exception &problem) {
			state.SkipWithError(problem.what());
		}
	};
}

/// The same for what several benches need.
class BenchFixture : public benchmark::Fixture {
public:
	void Run(benchmark::State &state) override {
		OrSayWhyNot([this](benchmark::State &each) { Fixture::Run(each); })(state);
	}
};

#undef BENCHMARK
#define BENCHMARK(bench) BENCHMARK_PRIVATE_DECLARE(bench) = benchmark::RegisterBenchmark(#bench, OrSayWhyNot(bench))

#undef BENCHMARK_CAPTURE
#define BENCHMARK_CAPTURE(bench, name, ...)                                                                            \
	BENCHMARK_PRIVATE_DECLARE(bench) = benchmark::RegisterBenchmark(                                                   \
	    #bench "/" #name, OrSayWhyNot([](benchmark::State &state) { bench(state, __VA_ARGS__); }))
