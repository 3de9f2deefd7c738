/*
 * Sets up the buttons for the map on which the hero stands, then checks in every frame which of
 * them are due and where they fit. Created has to run first, since Update uses the nodes and the
 * table row that it finds. Update decides on visibility and calls Place when the snares, the
 * canvas or the main screen's lower row have changed.
 */
#include "game/world/scenes/controls/SceneButtons.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/fight/encounters/gathering/AutomaticAcquisitionPanel.h"
#include "game/pets/snares/BuddyCabinCapturePanel.h"
#include "game/pets/snares/SnareSlots.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/widgets/ScreenFit.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "game/world/mainscreen/MainPanel.h"
#include "game/world/scenes/controls/ExitPanel.h"
#include "game/world/scenes/controls/SceneSnares.h"
#include "game/world/worldmap/SceneInfoPanel.h"
#include "tables/instance_def.h"

#include <algorithm>
#include <array>
#include <utility>

using namespace WorldRecords;

static bool CanGatherByItself() {
	return IsPassed(MapIds::HummingSlope) || MonthCardManager::Runs() || MonthCardManager::AcquisitionCardIsHave();
}

void SceneButtons::Created() {
	int map = Whereabouts().MapID;
	// It stays null on a map without a row; Update then shows neither the snares nor the
	// gathering.
	scene = CSV::instance_def::Find(map);
	snares = At("FunctionBtn/Snares");
	automatic = At("FunctionBtn/Automatic");
	OnClick("FunctionBtn/Export", [map] {
		if (auto question = Open<ExitPanel>()) question->Init(map);
	});
	OnClick("FunctionBtn/SceneInfo", [map] {
		if (auto panel = Open<SceneInfoPanel>()) panel->Init(map);
	});
	OnClick("FunctionBtn/Snares", [this, map] {
		snares->At("RedPoint")->Show(false);
		if (auto panel = Open<BuddyCabinCapturePanel>()) panel->Init(map);
	});
	OnClick("FunctionBtn/Automatic", [map] {
		if (auto panel = Open<AutomaticAcquisitionPanel>()) panel->Init(map);
	});
	// The dot is worked out once, when the buttons are made, and goes out at the first tap on the
	// snares.
	snares->At("RedPoint")->Show(IsPassed(map) && std::ranges::any_of(SnareSlots::Of(map), &SnareSlot::IsNew));
	ShowCaptions();
}

void SceneButtons::ShowCaptions() {
	enum { Leave = 7003, SetSnares, Gather, LoosePages = 8544 };
	SetText("FunctionBtn/Export/Text", Word(Leave));
	SetText("FunctionBtn/Snares/Text", Word(SetSnares));
	SetText("FunctionBtn/Automatic/Text", Word(Gather));
	SetText("Image/Manuscripts/Name", Word(LoosePages));
}

void SceneButtons::Update() {
	bool hasSnares = scene && SceneSnares::HasSlots(*scene) && IsPassed(MapIds::FirstScene);
	// The new state is stored and the old one kept for the comparison, since Place reads the new
	// one. Without a main panel the row counts as unfolded.
	bool wasFolded = std::exchange(isRowFolded, MainPanel::Me && !MainPanel::Me->node->At("RightDown")->Shown());
	if (hasSnares != snares->Shown() || placedFor != Canvas::Size() || wasFolded != isRowFolded) {
		snares->Show(hasSnares);
		Place();
	}
	// Once the button is there, the conditions aren't asked again, so it stays until the buttons
	// are made anew.
	if (!automatic->Shown()) automatic->Show(scene && scene->auto_collect_or_not() != 0 && CanGatherByItself());
	if (!automatic->Shown()) return;
	automatic->At("Light")->Show(!MonthCardManager::Present().IsClickAutomaticAcquisition);
	std::string left = MonthCardManager::AcquisitionCardTime();
	automatic->At("Time")->Show(!left.empty());
	automatic->Find<Text>("Time")->text = left;
}

/// They keep clear of the main screen's lower row, its arrow, and the column that unfolds below the settings.
void SceneButtons::Place() {
	constexpr float Margin = 49, Low = 680, VeryLow = 640, RoomForTwo = 1316;
	placedFor = Canvas::Size();
	// In a low window the corner beside the lower row is free, in a very low and wide one even two places there are.
	using Places = std::array<Vec2, 3>;
	// Offsets from the corner, chosen by the canvas's height and then its width. At a height of
	// 660 the second line holds: the first button sits 42 above the lower edge, the second 118. At
	// 600 the width decides, and 1316 or more puts the first two side by side.
	Places places = placedFor.y >= Low          ? Places{Vec2{0, 129}, {0, 210}, {-84, 210}}
	                : placedFor.y >= VeryLow    ? Places{Vec2{0, 42}, {0, 118}, {-84, 185}}
	                : placedFor.x >= RoomForTwo ? Places{Vec2{0, 42}, {-82, 42}, {-84, 124}}
	                                            : Places{Vec2{0, 42}, {-84, 129}, {-168, 185}};
	constexpr float UnfoldingArrow = 62; // it comes into that corner while the lower row is folded
	if (isRowFolded && placedFor.y < Low)
		for (Vec2 &place : places) place.x -= UnfoldingArrow;
	// The canvas's origin is its middle. At 1280 by 720 without a notch the corner is at 591,
	// -360, and the way out, 129 higher, at -231.
	Vec2 corner{placedFor.x / 2 - Margin - ScreenFit::Notch(), -placedFor.y / 2};
	auto put = [&](const char *path, size_t place) { At(path)->SetLocalPos(corner + places[place]); };
	put("FunctionBtn/Export", 0);
	put("FunctionBtn/SceneInfo", 1);
	put("FunctionBtn/Snares", 1);
	// This reads whether the snares are shown, so Update has to set that before it calls Place.
	put("FunctionBtn/Automatic", snares->Shown() ? 2 : 1);
}
