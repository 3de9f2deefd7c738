/*
 * Times parsing and writing of one generated text with the engine's Json and with RapidJSON as the
 * baseline. The text is built on the first request and then shared by the four benchmarks, so
 * their rates rest on the same bytes. The writing benchmarks parse it once before their loop,
 * which leaves only the writing in the time.
 */
#include "benches/Bench.h"
#include "engine/base/Json.h"
#include "engine/base/Random.h"

#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

namespace {

/// About 2 MB in the manner of a save file: many small objects, short texts, whole numbers, some fractions.
const std::string &SaveText() {
	static const std::string text = [] {
		// A fixed seed, so that the numbers drawn below repeat from run to run and figures stay
		// comparable.
		Random::Seed(1);
		Json pets;
		for (int i = 0; i < 6000; i++) {
			Json pet;
			// Every third pet is locked: 2,000 of the 6,000.
			pet.Set("ID", Random::Range(1, 100000)).Set("Name", "小野猪").Set("Star", 3).Set("isLock", i % 3 == 0);
			for (const char *name : {"hp", "attack", "defence", "speed", "food", "vigour", "block", "critical"})
				pet.Set(name, Random::Range(0.0f, 500.0f));
			pet.Set("GUID", Random::Uuid4());
			for (int skill = 0; skill < 4; skill++) pet.Set("skill" + std::to_string(skill), Random::Range(0, 50000));
			Json equipment;
			for (int piece = 0; piece < 6; piece++) equipment.Add(Random::Range(0, 9999));
			pets.Add(pet.Set("equipment", equipment));
		}
		return Json().Set("pets", pets).Write();
	}();
	return text;
}

void Json_Parse(benchmark::State &state) {
	for (auto _ : state) benchmark::DoNotOptimize(Json::Parse(SaveText()));
	state.SetBytesProcessed(int64_t(state.iterations() * SaveText().size()));
}
BENCHMARK(Json_Parse)->Unit(benchmark::kMillisecond);

void Json_Parse_baseline_RapidJson(benchmark::State &state) {
	for (auto _ : state) {
		// A new document each time: its pool allocator would otherwise keep the memory of earlier
		// parses and grow with each pass. Its release is part of the time, as is that of the
		// engine's result.
		rapidjson::Document document;
		document.Parse(SaveText().data(), SaveText().size());
		benchmark::DoNotOptimize(document.IsObject());
	}
	state.SetBytesProcessed(int64_t(state.iterations() * SaveText().size()));
}
BENCHMARK(Json_Parse_baseline_RapidJson)->Unit(benchmark::kMillisecond);

void Json_Write(benchmark::State &state) {
	Json document = *Json::Parse(SaveText());
	for (auto _ : state) benchmark::DoNotOptimize(document.Write());
	state.SetBytesProcessed(int64_t(state.iterations() * SaveText().size()));
}
BENCHMARK(Json_Write)->Unit(benchmark::kMillisecond);

void Json_Write_baseline_RapidJson(benchmark::State &state) {
	rapidjson::Document document;
	document.Parse(SaveText().data(), SaveText().size());
	for (auto _ : state) {
		// A new buffer for each pass, so that growing it counts here as making the returned text
		// does for Json.
		rapidjson::StringBuffer buffer;
		rapidjson::Writer<rapidjson::StringBuffer> writer(buffer);
		document.Accept(writer);
		benchmark::DoNotOptimize(buffer.GetString());
	}
	state.SetBytesProcessed(int64_t(state.iterations() * SaveText().size()));
}
BENCHMARK(Json_Write_baseline_RapidJson)->Unit(benchmark::kMillisecond);

} // namespace
