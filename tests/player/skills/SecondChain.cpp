// From the torn chart to the great fog beast.
#include "game/units/Attributes.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "game/world/places/bosses/Bosses.h"
#include "game/world/places/doors/DoorRiddles.h"
#include "game/world/places/doors/JigsawRiddle.h"
#include "game/world/places/islands/EnergyRiddle.h"
#include "game/world/places/spectrum/SpectrumRiddle.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;
using WorldMap::Visit, WorldRecords::Progress;

namespace {

// Works through the second chain, from the jigsaw to the last boss. WorkOn takes the step for the
// task from a table, and the step returns as soon as obtaining, resting or travelling has used up
// the call; the next call goes on from the game's records. Steps with several stones or lands look
// for the first one not yet done. The puzzles on the way are left to Puzzles, the ways by sea to
// SailTo.
constexpr int Storehouse = 1010, Stones = 3;
constexpr ItemKind Detector{PropType::Riddle, 9};

void GlueChart(Player &player) {
	// The glue is obtained first, or he would have to leave the storehouse again to get it.
	if (player.Obtain(Costs{JigsawRiddle::Glue()}) || player.GoTo(Storehouse)) return;
	player.Note("lays the jigsaw");
	Tap("SceneMapPanel/Image/JigsawEntrance/Image");
	Tap("IntoJigsawPanel/True");
	Puzzles::Jigsaw();
}

/// The screens of the two doors open when he arrives, and from the question before it.
bool IsAtDoor(Player &player, Places::Building building, const std::string &screen) {
	if (!WorldMap::Enter(player)) return false;
	player.Note("goes to " + screen);
	Tap(Format("WorldMapPanel/StrengthenBuild/{0}", int(building)));
	if (See("IntoLockStrengthPanel")) Tap("IntoLockStrengthPanel/True");
	Screens::AwaitArrival();
	// False also if he was stopped on the way, and then the caller must not tap anything on that
	// screen.
	return bool(See(screen));
}

void OpenIronGate(Player &player) {
	if (!IsAtDoor(player, Places::LockedDoorBuilding, "OpenDoorPanel")) return;
	Tap("OpenDoorPanel/1/UseKey");
	Tap("SolvingPuzzlesInfoPanel/True");
	// The key opens the first page; each of the other three has to be confirmed in its turn.
	for (int page = 2; page <= 4; page++) Tap(Format("OpenDoorPanel/{0}/True", page));
}

void OpenCodeDoor(Player &player) {
	// The key comes before the journey, for the door asks for it on its first page.
	if (player.Obtain(Costs{DoorRiddles::CodeDoorKey()})) return;
	if (!IsAtDoor(player, Places::CodeDoorBuilding, "CodeDoorPanel")) return;
	Tap("CodeDoorPanel/1/True");
	Puzzles::Code();
}

// The boss is a template argument, so that each fight becomes a plain function that fits into the
// table of steps.
template<int Boss> void Fight(Player &player) {
	// He recovers first, and as that takes a call of its own, he sets out at a later one.
	if (player.Recover() || !WorldMap::Enter(player)) return;
	player.Note(Format("takes on boss {0}", Boss));
	Tap(Format("WorldMapPanel/Boss/{0}", Boss));
	while (See("Chapter2OldManPanel")) Tap("Chapter2OldManPanel/True");
	// The panel can come up before he walks or when he arrives, so it is looked for at both times.
	if (See("Chapter2BossInfoPanel")) Tap("Chapter2BossInfoPanel/Fight");
	Screens::AwaitArrival();
	if (See("Chapter2BossInfoPanel")) Tap("Chapter2BossInfoPanel/Fight");
	// Only a fight that has come as far as choosing skills is counted.
	player.fights += bool(See("SkillSetPanel"));
	Screens::AcceptChallenge();
}

/// Whoever ran from the shape, or was cut off in that fight, has to face it again, as his task says.
void RepairPurifier(Player &player) {
	if (!Progress().IsDefeatedByMutants) return Fight<Bosses::Unbeatable>(player);
	if (player.Obtain(DoorRiddles::PurifierParts())) return;
	if (!Visit(player, Places::Purifier, "MapElement/Purifier", "PurifierPanel/1/True")) return;
	// The second page may be open already, and then the first has no button to tap.
	if (!See("PurifierPanel/2")) Tap("PurifierPanel/1/True");
	Tap("PurifierPanel/2/True");
}

/// Islands count from 1.
void SailTo(Player &player, int island) {
	// The numbers of the places fall as those of the islands rise: island 1 is Island1 itself,
	// island 3 is Island1 - 2.
	Visit(player, Places::Island1 + 1 - island, "Island" + AsText(island), "Chapter2IslandPanel/1/True");
}

void OpenSpectrumStones(Player &player) {
	int stone = 1;
	while (stone <= Stones && SpectrumRiddle::IsOpen(stone)) stone++;
	// All are open, but the task has not moved on yet; looking for a fourth stone would lead
	// nowhere.
	if (stone > Stones) return player.Linger("the spectrum");
	if (stone == 1 && player.Obtain(Places::One(SpectrumRiddle::Decoder))) return; // nobody could count without it
	// Gathers for every stone that is left before he sails, so that he need not come back between
	// them.
	for (int each = stone; each <= Stones; each++)
		if (player.Obtain(Costs{SpectrumRiddle::Wanted(each)})) return;
	if (!Progress().IsArriveIsland_1) return SailTo(player, 1);
	if (!Visit(player, Places::OfSpectrum(stone), "MapElement/Spectrum/" + AsText(stone),
	           "SpectrumStoneInfoPanel/True"))
		return;
	Tap("SpectrumStoneInfoPanel/True");
	// Each tap lays in one piece, so the number wanted is the number of taps.
	for (int piece = 0; piece < SpectrumRiddle::Wanted(stone).count; piece++) Tap("SpectrumStonePanel/Material/Add");
	Tap("SpectrumStonePanel/True");
}

void GoDownTheCrypt(Player &player) {
	// Being fit counts only on the world map. There 0.6 health is enough to go on; elsewhere
	// Recover judges him, and it sends him to rest at 0.85 or less.
	bool isFit = Screens::Place() == 0 && Judgement::Share(Attributes::Hp) > 0.5;
	// Medicine is tried before bed, because it heals him on the spot and spares the way home.
	if (int medicine = Judgement::BestMedicine(); !isFit && Screens::Place() == 0 && medicine >= 0)
		return Screens::UseFromBag(medicine);
	if ((!isFit && player.Recover()) || !WorldMap::Enter(player)) return;
	player.Note("fights in the crypt");
	Tap(Format("WorldMapPanel/StrengthenBuild/{0}", int(Places::Crypt)));
	if (See("ShowHintInfoPanel")) Tap("ShowHintInfoPanel/Button");
	Tap("MonsterCryptPanel/Fight");
	player.fights++;
	Screens::AcceptChallenge();
}

void MeasureEnergy(Player &player) {
	// A land with readings is done. Land 0 is reached through the storehouse, the others by sea.
	int land = 0;
	while (land < EnergyRiddle::Lands && !EnergyRiddle::Readings(land).empty()) land++;
	if (land == 0 && player.GoTo(Storehouse)) return;
	if (EnergyRiddle::LandHere() != land) return SailTo(player, land);
	player.Note(Format("measures on land {0}", land));
	Screens::LookAtInBag(Judgement::PlaceInBag(Detector));
	// Tapping earlier would end the measuring before its last awaited point shows; he allows it a
	// minute.
	WaitFor([] { return bool(See("EnergyDetectionPanel/Point/16")); }, 60);
	Tap("EnergyDetectionPanel/True");
}

void WakeEnergyStones(Player &player) {
	int stone = 1;
	while (stone <= Stones && EnergyRiddle::StoneIsAction(stone)) stone++;
	if (stone > Stones) return player.Linger("the stones");
	// Before stone 2 two stones are left, and 3 + 1 - 2 gives material for both.
	if (player.Obtain(Costs{DoorRiddles::CodeDoorKey()}.Times(Stones + 1 - stone))) return;
	if (!Progress().IsArriveIsland_2) return SailTo(player, 3);
	if (Visit(player, Places::OfEnergyStone(stone), "MapElement/Stone/" + AsText(stone), "EnergyStonePanel/True"))
		Tap("EnergyStonePanel/True");
}

void SolveSudoku(Player &player) {
	// Visit is false while he is on his way or the screen is not open, so the puzzle starts only
	// in front of the slab.
	if (!Visit(player, Places::Sudoku, "MapElement/Sudoku", "SudokuPanel/1/True")) return;
	Tap("SudokuPanel/1/True");
	Puzzles::Sudoku();
}

} // namespace

void SecondChain::WorkOn(Player &player, int task) {
	// The place in the table is the task's distance from FirstTask, so a step moved or left out
	// shifts all that follow. The task has to lie within these fourteen, as it is not checked
	// below.
	constexpr void (*Steps[])(Player &) = {GlueChart,          OpenIronGate,
	                                       OpenCodeDoor,       Fight<Bosses::Unbeatable>,
	                                       RepairPurifier,     Fight<Bosses::TideCrab>,
	                                       OpenSpectrumStones, Fight<Bosses::SeaSnake>,
	                                       GoDownTheCrypt,     MeasureEnergy,
	                                       WakeEnergyStones,   Fight<Bosses::OldMan>,
	                                       SolveSudoku,        Fight<Bosses::FogBeast>};
	Steps[task - FirstTask](player);
}
