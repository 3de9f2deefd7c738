/*
 * Measures the program's start from two sides. The benchmark runs this same program again with the
 * option for it, and that process times its own start, prints six numbers and ends. The benchmark
 * reads them back as its time and counters, so the cost of launching a shell and process is not in
 * the figure.
 */
#include "benches/StartBench.h"
#include "benches/Bench.h"

#include "benches/Memory.h"
#include "engine/Engine.h"
#include "engine/draw/Font.h"
#include "engine/draw/Video.h"
#include "engine/files/Paths.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layouts.h"
#include "game/app/MainApp.h"
#include "game/app/StartScene.h"
#include "game/config/CSVManager.h"

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <unistd.h>

namespace {

template<class Work> double TimeOf(Work work) {
	auto start = std::chrono::steady_clock::now();
	work();
	return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

} // namespace

int MeasureStart() {
	// The process number keeps the data of two measurements apart, and the folder is removed at
	// the end.
	auto data = std::filesystem::temp_directory_path() / ("keldmoor-bench-" + std::to_string(getpid()));
	Paths::SetData(data.string());
	double tables = 0, fonts = 0, layouts = 0;
	// The three parts are timed inside the whole, so their shares stay below 100 percent together;
	// the rest is the video, the scene and the first frame.
	double all = TimeOf([&] {
		Video::Open({.headless = true});
		tables = TimeOf([] { CSVManager::LoadAll("tab"); });
		fonts = TimeOf([] { Fonts::Get("Font/fzcy"); });
		layouts = TimeOf([] { Layouts::Preload("UIPanel/StatementPanel"); });
		StartScene::Build();
		MainApp::Me->SetPlatform("110");
		Engine::Step(1 / 60.0f);
	});
	// Has to be read before the picture below, which adds to the memory; the second reading is
	// made when printing.
	double megabytes = ResidentMegabytes();
	Video::Picture(Video::Size(), [](Painter &painter) { Canvas::Draw(painter); });
	// The order is that in which StartToTheStatement reads them. Other output ahead of it on this
	// stream would spoil the reading.
	std::printf("%g %g %g %g %g %g\n", all, tables, fonts, layouts, megabytes, ResidentMegabytes());
	Engine::End();
	std::filesystem::remove_all(data);
	return 0;
}

/// From an empty process to the statement screen, without a window, with the share of each part and the memory then
/// resident: before and after the first picture is drawn.
static void StartToTheStatement(benchmark::State &state) {
	std::string command =
	    std::filesystem::read_symlink("/proc/self/exe").string() + " " + std::string(MeasureStartOption);
	for (auto _ : state) {
		double all = 0, tables = 0, fonts = 0, layouts = 0, memory = 0, drawn = 0;
		FILE *answer = popen(command.c_str(), "r");
		bool known = answer && std::fscanf(answer, "%lf %lf %lf %lf %lf %lf", &all, &tables, &fonts, &layouts, &memory,
		                                   &drawn) == 6;
		if (answer) pclose(answer);
		if (!known) return state.SkipWithError("the game did not start");
		// In seconds, as the library expects. With 0.5 for all and 0.1 for the tables, the share
		// below is 20.
		state.SetIterationTime(all);
		state.counters["tables%"] = 100 * tables / all;
		state.counters["fonts%"] = 100 * fonts / all;
		state.counters["layouts%"] = 100 * layouts / all;
		state.counters["MB"] = memory;
		state.counters["MB drawn"] = drawn;
	}
}
BENCHMARK(StartToTheStatement)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(10);

/// Baseline: a process that does nothing.
static void StartAnEmptyProcess(benchmark::State &state) {
	for (auto _ : state) benchmark::DoNotOptimize(std::system("true"));
}
// The work happens in a child process, whose processor time is not counted as this one's, so the
// clock on the wall is used.
BENCHMARK(StartAnEmptyProcess)->Unit(benchmark::kMillisecond)->UseRealTime();
