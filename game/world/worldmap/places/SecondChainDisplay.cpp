/*
 * Works out in each frame which nodes of the second chain are visible, from the progress record,
 * the killed bosses and the passed scenes. PlaceElements puts the nodes at their map positions and
 * UpdateCodeDoorTrans then runs the four Show steps. Some of these steps also write progress: the
 * solved spectrum, the energy detection and the sunk islands. ShowIslands has to come before
 * ShowEnd, because it sets or clears the detection flag that StoneIsActive reads there.
 */
#include "game/world/worldmap/places/SecondChainDisplay.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/TaskbarNature.h"
#include "game/world/GetSceneInfo.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "game/world/places/bosses/Bosses.h"
#include "game/world/places/doors/DoorRiddles.h"
#include "game/world/places/islands/EnergyRiddle.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "game/world/worldmap/WorldMapPanel.h"
#include "game/world/worldmap/places/Beam.h"
#include "game/world/worldmap/places/FirstChainDisplay.h"

#include <algorithm>
#include <utility>

using namespace WorldRecords;

static constexpr int SpectrumStones = 3;

void SecondChainDisplay::PlaceElements() {
	using namespace Places;
	auto put = [&](const std::string &path, int place) { At(path)->SetLocalPos(GetSceneInfo::GetPosition(place)); };
	put("MapElement/CodeDoor", CodeDoorMarker);
	put("MapElement/Purifier", Purifier);
	put("MapElement/Sudoku", Sudoku);
	// Node names follow their own counts: the spectrum's parts begin at 0, the energy stones and
	// islands at 1.
	for (int i = 0; i < SpectrumParts; i++) put("MapElement/Spectrum/" + AsText(i), OfSpectrum(i));
	for (int i = 0; i < EnergyStones; i++) put("MapElement/Stone/" + AsText(i + 1), OfEnergyStone(i + 1));
	for (int i = 0; i < Islands; i++) put("Island" + AsText(i + 1), OfIsland(i + 1));
	put("Chapter2IslandFog_1", Island1);
	put("IslandHint", Island2);
	// Beams go to stones 1 to 3, so part 0 gets none. The snake's node is read here and not
	// placed, so it must already stand where it belongs.
	for (int stone = 1; stone <= SpectrumStones; stone++)
		Beam::Aim(*SpectrumBeam(stone), GetSceneInfo::GetPosition(OfSpectrum(stone)),
		          Boss(Bosses::SeaSnake)->LocalPos());
}

void SecondChainDisplay::UpdateCodeDoorTrans() {
	ShowBuildings();
	ShowSpectrum();
	ShowIslands();
	ShowEnd();
}

void SecondChainDisplay::ShowBuildings() {
	const ExplorationSchedule &progress = Progress();
	auto *workDesk = PlayerData::Me->TaskbarDic.Find("314");
	At("ProcessBuild")->Show(workDesk && (*workDesk)->FinishState > TaskbarNature::Runs);

	// These three take turns: the unbeatable one from the opened code door until the purifier
	// opens, the purifier after the defeat, and the crab from then until it is killed.
	Boss(Bosses::Unbeatable)->Show(progress.IsOpenCodeDoor && !progress.IsOpenPurifier);
	At("MapElement/Purifier")->Show(progress.IsDefeatedByMutants && !progress.IsOpenPurifier);
	Boss(Bosses::TideCrab)->Show(progress.IsOpenPurifier && !IsKilled(Bosses::TideCrab));

	// Entry i decides over child i of StrengthenBuild, so a new entry must go to the index of its
	// child.
	const bool stands[] = {DoorRiddles::CodeDoorIsInReach(),
	                       progress.IsFinishJigsaw,
	                       IsKilled(Bosses::SeaSnake),
	                       progress.IsUnLockStrength_1,
	                       progress.IsUnLockStrength_1 && progress.IsFinishJigsaw,
	                       IsPassed(MapIds::Storehouse),
	                       IsPassed(MapIds::Station)};
	NodeRef buildings = At("StrengthenBuild");
	for (int i = 0; i < int(std::size(stands)); i++) buildings->Child(i)->Show(stands[i]);
	FirstChainDisplay::ShowPicture(*buildings->At("1"), progress.IsUnLockStrength_2 ? "CodeDoorOpen" : "Chapter2_1");
	FirstChainDisplay::ShowPicture(*buildings->At("2"), progress.IsUnLockStrength_1 ? "GateOpen" : "Chapter2_2");
	At("Island4")->Show(IsPassed(MapIds::Station) || IsPassed(MapIds::Storehouse));
	Find<Image>("Chapter2IslandFog_1")->color.a = IsKilled(Bosses::TideCrab) ? WorldMapPanel::Lifted : 1;
}

void SecondChainDisplay::ShowSpectrum() {
	constexpr int SpectrumSolved = 115; // a task event
	constexpr float EachFrame = 0.1f;
	ExplorationSchedule &progress = Progress();
	// The flag is set together with the task event, so the event goes out once, in the first frame
	// that finds the whole list true.
	if (!progress.IsFinishSpectrum && std::ranges::all_of(progress.spectrumInfo.StoneOpneList, std::identity())) {
		progress.IsFinishSpectrum = true;
		TaskbarModule::UpdateTaskbarState_Type100_120(SpectrumSolved);
	}
	// Taken before the beams grow, so the spectrum is still shown in the frame that ends the
	// animation and gone in the next.
	bool isCalling = progress.IsFinishSpectrum && !progress.IsFinishSpectrumAnimation;
	At("MapElement/Spectrum")->Show(isCalling || (!progress.IsFinishSpectrum && progress.IsArriveIsland_1));
	// One beam for which Grow returns true ends the animation, but the loop still goes on to the
	// others in that frame.
	for (int stone = 1; isCalling && stone <= SpectrumStones; stone++)
		if (Beam::Grow(*SpectrumBeam(stone), EachFrame)) progress.IsFinishSpectrumAnimation = true;
	Boss(Bosses::SeaSnake)->Show(progress.IsFinishSpectrumAnimation && !IsKilled(Bosses::SeaSnake));
}

/// The second and third island are there only for those who have been deep in the crypt.
void SecondChainDisplay::ShowIslands() {
	constexpr int DeepEnough = 30;
	ExplorationSchedule &progress = Progress();
	if (PlayerData::Me->monsterCryptInfo->Lv >= DeepEnough) {
		// With |= these flags can be switched on here but not off; a level below 30 is what clears
		// them.
		progress.IsStartEnergyDetectoin |= IsKilled(Bosses::SeaSnake);
		progress.IsFinishEnergyDetectoin |=
		    std::ranges::none_of(progress.energyDetectoinInfo.EnergyDataList, &std::vector<int>::empty);
	} else {
		// Must come before the next line, which clears the flag it asks for. So the arrival is
		// taken back in the frame that calls the detection off.
		if (progress.IsStartEnergyDetectoin) progress.IsArriveIsland_2 = false;
		progress.IsStartEnergyDetectoin = progress.IsFinishEnergyDetectoin = false;
	}
	bool haveSunk = StoneIsActive() && progress.IslandIsDisappear;
	At("IslandHint")->Show(IsKilled(Bosses::SeaSnake) && !progress.IsStartEnergyDetectoin);
	At("Island2")->Show(progress.IsStartEnergyDetectoin && !haveSunk);
	At("Island3")->Show(progress.IsFinishEnergyDetectoin && !haveSunk);
	NodeRef stones = At("MapElement/Stone");
	stones->Show(progress.IsArriveIsland_2 && progress.IsFinishEnergyDetectoin && !StoneIsActive());
	// A hidden group gets no new pictures; they are set again as soon as it is shown.
	for (int stone = 1; stones->Shown() && stone <= Places::EnergyStones; stone++)
		FirstChainDisplay::ShowPicture(*stones->At(AsText(stone)), EnergyRiddle::PictureOfStone(stone));
}

bool SecondChainDisplay::StoneIsActive() {
	constexpr int StonesWoken = 118; // a task event
	const ExplorationSchedule &progress = Progress();
	bool isActive = progress.IsFinishEnergyDetectoin && progress.IsActivateStoneDesk_1 &&
	                progress.IsActivateStoneDesk_2 && progress.IsActivateStoneDesk_3;
	// isActive is tested first, so the exchange leaves the flag alone until the stones are awake.
	// The flag belongs to this panel and not to the progress, so a new panel sends the event once
	// more.
	if (isActive && !std::exchange(hasToldOfStones, true)) TaskbarModule::UpdateTaskbarState_Type100_120(StonesWoken);
	return isActive;
}

void SecondChainDisplay::ShowEnd() {
	// What follows the stones goes in order: the old man, the sudoku once he is killed, and the
	// fog beast once the sudoku is open.
	bool isActive = StoneIsActive(), isPastOldMan = isActive && IsKilled(Bosses::OldMan);
	if (isActive && !Progress().IslandIsDisappear) SinkIslands();
	Boss(Bosses::OldMan)->Show(isActive && !isPastOldMan);
	At("MapElement/Sudoku")->Show(isPastOldMan && !Progress().IsOpenSudoku);
	Boss(Bosses::FogBeast)->Show(isPastOldMan && Progress().IsOpenSudoku && !IsKilled(Bosses::FogBeast));
}

// Both islands take their alpha from Island2, so they fade as one: from 1 at 0.2 a second, that is
// five seconds. The max makes the last value exactly 0, so the comparison below holds. The flag
// then keeps ShowEnd from calling this again, and ShowIslands hides both in the next frame.
void SecondChainDisplay::SinkIslands() {
	constexpr float EachSecond = 0.2f;
	float alpha = std::max(Find<Image>("Island2")->color.a - EachSecond * Clock::Step(), 0.0f);
	for (const char *island : {"Island2", "Island3"}) Find<Image>(island)->color.a = alpha;
	Progress().IslandIsDisappear = alpha == 0;
}
