/*
 * Times saving, the start of an autosave and loading on one large player state, with baselines
 * that do just the file and cipher work or the reading. Big() builds the state on first use and
 * all benchmarks share it, so each calls it before its loop to keep the building off the clock.
 * Save runs Begin and End together, while the autosave benchmark times Begin alone.
 */
#include "benches/Bench.h"
#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "game/items/Backpack.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/save/files/FileEncryption.h"
#include "game/save/files/GameFilePath.h"
#include "game/save/files/SlotFile.h"
#include "game/units/HeroInfo.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tests/TempFolder.h"

namespace {

/// A player state of about 2 MB, saved in both folders of slot 0.
class BigSave {
public:
	BigSave() {
		// The member data is constructed before this body runs, so its path is ready; the saves
		// then go there.
		Paths::SetData(data.path);
		PlayerData::Clear();
		// A fixed seed gives the same state in every run, which keeps figures comparable.
		Random::Seed(1);
		PlayerData &player = *PlayerData::Me;
		player.hero->ID = 1;
		for (int i = 0; i < 700; i++) {
			auto pet = std::make_shared<Pet>();
			pet->ID = Random::Range(1, 900);
			pet->UnitID = Format("{0}_{1}", pet->ID, Random::Range(10000000, 99999999));
			pet->Hp = pet->MaxHp = Random::Range(50, 9000);
			pet->SkillList = {Random::Range(1, 400), Random::Range(1, 400)};
			player.PetHouse->push_back(pet);
		}
		for (int i = 0; i < 500; i++) {
			auto item = std::make_shared<PropInfo>();
			item->ID = Random::Range(1, 9000);
			item->Type = Random::Range(1, 200);
			item->Num = Random::Range(1, 99);
			player.backpackInfo->PropList.push_back(item);
		}
		for (int map = 0; map < 80; map++)
			for (int i = 0; i < 25; i++) {
				auto widget = std::make_shared<MapWidgetNature>();
				// Ids stay unique across maps because i is below 100: map 3 with i = 7 gives 307,
				// filed under 1003. In all there are 80 times 25, or 2,000 widgets.
				widget->ID = map * 100 + i;
				widget->x = Random::Range(0, 4000);
				widget->RealUseTime = Random::Range(1700000000, 1800000000);
				player.MapWidgetDic[AsText(1000 + map)][AsText(widget->ID)] = widget;
			}
		Save();
		Save();
	}

	static bool Save() {
		SlotSave::Begin(0);
		SlotSave::End();
		return FileSaveData::Me->isSaveEnd;
	}
	/// The eight files of a save, and how long their texts are.
	static std::vector<std::string> Paths() {
		std::vector<std::string> paths = {GameFilePath::GetfilePath("FileSave.txt")};
		for (const SlotFile &file : SlotFile::All()) paths.push_back(GameFilePath::GetfilePath(file.In(0)));
		paths.push_back(GameFilePath::GetfilePath("SaveResult.txt"));
		return paths;
	}
	static size_t Size() {
		size_t size = 0;
		// This counts the text after deciphering and writing it out again, not the bytes on disk.
		for (const std::string &path : Paths()) size += PlayerData::ReadData(path).Write().size();
		return size;
	}

private:
	TempFolder data;
};

BigSave &Big() {
	// A static local lives until the program ends, so the temporary folder outlasts all the
	// benchmarks.
	static BigSave big;
	return big;
}

void Saves_Save(benchmark::State &state) {
	Big();
	for (auto _ : state)
		if (!BigSave::Save()) state.SkipWithError("not saved");
	// Size reads all the files again, so it is called after the timed loop.
	state.SetBytesProcessed(int64_t(state.iterations() * BigSave::Size()));
}
BENCHMARK(Saves_Save)->Unit(benchmark::kMillisecond)->UseRealTime();

/// The same bytes, ready as text, enciphered into as many files.
void Saves_Save_baseline_EncipherAndFlush(benchmark::State &state) {
	Big();
	std::vector<std::string> paths = BigSave::Paths(), texts;
	// Reading and turning into text happen before the loop, which leaves only enciphering, writing
	// and flushing to be timed.
	for (const std::string &path : paths) texts.push_back(PlayerData::ReadData(path).Write());
	for (auto _ : state) {
		for (size_t i = 0; i < paths.size(); i++)
			Files::WriteUnflushed(paths[i] + ".copy", FileEncryption::ToFile(texts[i]));
		// Flushing is a second pass, after all files have been written. The copies have names of
		// their own, so the real save stays as it is for the other benchmarks.
		for (const std::string &path : paths) Files::Flush(path + ".copy");
	}
	for (const std::string &path : paths) Files::Remove(path + ".copy");
}
BENCHMARK(Saves_Save_baseline_EncipherAndFlush)->Unit(benchmark::kMillisecond)->UseRealTime();

/// What a save that begins by itself takes from the frame in which it does: at 60 Hz a frame has 16.7 ms.
void Saves_AutosaveFrame(benchmark::State &state) {
	Big();
	for (auto _ : state) {
		SlotSave::Begin(0);
		// End runs off the clock, but before the next Begin.
		state.PauseTiming();
		SlotSave::End();
		state.ResumeTiming();
	}
}
BENCHMARK(Saves_AutosaveFrame)->Unit(benchmark::kMillisecond)->UseRealTime();

void Saves_Load(benchmark::State &state) {
	Big();
	for (auto _ : state) {
		// Clearing first makes sure that the state comes from the files and not from what was
		// still in memory; it is part of the time.
		PlayerData::Clear();
		if (!PlayerData::Load(0)) state.SkipWithError("not loaded");
	}
}
BENCHMARK(Saves_Load)->Unit(benchmark::kMillisecond);

void Saves_Load_baseline_DecipherAndParse(benchmark::State &state) {
	Big();
	for (auto _ : state)
		for (const std::string &path : BigSave::Paths()) benchmark::DoNotOptimize(PlayerData::ReadData(path));
}
BENCHMARK(Saves_Load_baseline_DecipherAndParse)->Unit(benchmark::kMillisecond);

} // namespace
