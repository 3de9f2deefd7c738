/*
 * Holds the rules of the energy search, with all its state in the player's progress: a list of
 * readings for each land and a flag for each stone. An empty list means that a land is not
 * recorded yet, and Record finishes the detection once no list is empty. The stones are separate
 * from that: ActionStone trades a core for a flag, which StoneIsAction and PictureOfStone then
 * read.
 */
#include "game/world/places/islands/EnergyRiddle.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/ui/Toast.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/places/Milestones.h"
#include "game/world/places/Places.h"
#include "tables/energy_test.h"
#include "tables/land.h"

#include <algorithm>

using WorldRecords::Progress;

namespace {

constexpr int Detector = 9, MeasuringNote = 10; ///< rows of riddle_def
constexpr int EnergyCore = 10069;

auto &Lists() { return Progress().energyDetectoinInfo.EnergyDataList; }

bool *FlagOf(int stone) {
	ExplorationSchedule &p = Progress();
	std::array flags{&p.IsActivateStoneDesk_1, &p.IsActivateStoneDesk_2, &p.IsActivateStoneDesk_3};
	// Any number outside 1 to 3 gives null, which StoneIsAction and ActionStone both turn into
	// false.
	return stone >= 1 && stone <= int(flags.size()) ? flags[stone - 1] : nullptr;
}

} // namespace

bool EnergyRiddle::HasDetector() { return Cost{PropType::Riddle, Detector, 1}.IsMet(); }

void EnergyRiddle::Begin() {
	Progress().IsStartEnergyDetectoin = true;
	DropModule::AddDropProp(PropType::Riddle, MeasuringNote, 1, DropPropWay::其他);
	Toast(Word(Words::YouGetThese) + PropModule::GetPropName(PropType::Riddle, MeasuringNote) + "*1");
}

int EnergyRiddle::LandHere() {
	return Places::HeroIsAt(Places::Island1) ? 1 : Places::HeroIsAt(Places::Island2) ? 2 : 0;
}

int EnergyRiddle::Measure(int land) {
	auto *row = CSV::energy_test::Get(land + 1);
	return row ? Random::Range(row->energy_min(), row->energy_max()) : 0;
}

const std::vector<int> &EnergyRiddle::Readings(int land) { return Lists().at(land); }

bool EnergyRiddle::Record(int land, const std::vector<int> &readings) {
	// The readings must not be empty, or the land would still count as unrecorded.
	Lists().at(land) = readings;
	TimeSchedule::KeepGains();
	if (std::ranges::any_of(Lists(), &std::vector<int>::empty)) return false;
	Progress().IsFinishEnergyDetectoin = true;
	Milestones::Reach(Milestones::Detection, {"能量检测_完成", "石台激活_开启"});
	return true;
}

const CSV::land *EnergyRiddle::LandOfStone(int stone) {
	constexpr int RowsBeforeStones = 4;
	// Stone 1 is row 5 and stone 3 is row 7.
	return CSV::land::Get(RowsBeforeStones + stone);
}

bool EnergyRiddle::StoneIsAction(int stone) { return FlagOf(stone) && *FlagOf(stone); }

std::string EnergyRiddle::PictureOfStone(int stone) {
	auto *land = LandOfStone(stone);
	return land ? AsText(land->res_id()) + (StoneIsAction(stone) ? "" : "_cold") : "";
}

bool EnergyRiddle::ActionStone(int stone) {
	// The flag is looked up first, so an unknown stone costs no core. A stone that is already
	// active would be charged again, so callers ask StoneIsAction before.
	if (!FlagOf(stone) || !Places::One(EnergyCore).Pay()) return false;
	return *FlagOf(stone) = true;
}
