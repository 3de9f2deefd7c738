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
#include "game/world/MapTaps.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/controls/ExitPanel.h"
#include "game/world/scenes/controls/SceneSnares.h"
#include "game/world/worldmap/SceneInfoPanel.h"
#include "tables/instance_def.h"

#include <algorithm>

using namespace WorldRecords;

static bool CanGatherByItself() {
	return IsPassed(MapIds::HummingSlope) || *MonthCardManager::IsBuyMonthCard ||
	       MonthCardManager::AcquisitionCardIsHave();
}

void SceneButtons::Created() {
	int map = Whereabouts().MapID;
	scene = CSV::instance_def::Find(map);
	snares = At("FunctionBtn/Snares");
	automatic = At("FunctionBtn/Automatic");
	auto bind = [&](const char *path, std::function<void()> open) {
		OnClick(path, [open = std::move(open)] {
			if (MapTaps::IsAllowed()) open();
		});
	};
	bind("FunctionBtn/Export", [map] {
		if (auto question = Open<ExitPanel>()) question->Init(map);
	});
	bind("FunctionBtn/SceneInfo", [map] {
		if (auto panel = Open<SceneInfoPanel>()) panel->Init(map);
	});
	bind("FunctionBtn/Snares", [this, map] {
		snares->At("RedPoint")->Show(false);
		if (auto panel = Open<BuddyCabinCapturePanel>()) panel->Init(map);
	});
	bind("FunctionBtn/Automatic", [map] {
		if (auto panel = Open<AutomaticAcquisitionPanel>()) panel->Init(map);
	});
	snares->At("RedPoint")->Show(IsPassed(map) && std::ranges::any_of(SnareSlots::Of(map), &SnareSlot::IsNew));
	ShowCaptions();
}

void SceneButtons::ShowCaptions() {
	enum Texts { Leave = 7003, SetSnares, Gather };
	SetText("FunctionBtn/Export/Text", Word(Leave));
	SetText("FunctionBtn/Snares/Text", Word(SetSnares));
	SetText("FunctionBtn/Automatic/Text", Word(Gather));
}

void SceneButtons::Update() {
	bool hasSnares = scene && SceneSnares::HasSlots(*scene) && IsPassed(MapIds::FirstScene);
	if (hasSnares != snares->Shown() || placedFor != Canvas::Size()) {
		snares->Show(hasSnares);
		Place();
	}
	if (!automatic->Shown()) automatic->Show(scene && scene->auto_collect_or_not() != 0 && CanGatherByItself());
	if (!automatic->Shown()) return;
	automatic->At("Light")->Show(!MonthCardManager::Present().IsClickAutomaticAcquisition);
	automatic->Find<Text>("Time")->text = MonthCardManager::AcquisitionCardTime();
}

void SceneButtons::Place() {
	constexpr float Margin = 40, Low = 740;
	placedFor = Canvas::Size();
	// A low window has no room for them below the main screen's column, but is wide enough beside its lower row.
	bool isLow = placedFor.y < Low;
	float lowest = isLow ? 42 : 129, step = isLow ? 76 : 81;
	Vec2 half = placedFor / 2;
	auto put = [&](const char *path, int storey) {
		At(path)->SetLocalPos({half.x - Margin - ScreenFit::Notch(), lowest + step * float(storey) - half.y});
	};
	put("FunctionBtn/Export", 0);
	put("FunctionBtn/SceneInfo", 1);
	put("FunctionBtn/Snares", 1);
	put("FunctionBtn/Automatic", snares->Shown() ? 2 : 1);
}
