/*
 * Redraws one widget's item each frame from its table row and its saved state. Created finds both
 * by the node's name; Frame first lets the special rules decide, then takes the used or the unused
 * branch, and last settles the picture. A used widget whose time is up is renewed here and drawn
 * as unused in the same frame. Names and pictures are rewritten only on a change or while a time
 * is running, which is what isCountingDown, isGrowing and shownPicture remember.
 */
#include "game/world/scenes/widgets/MapWidgetShow.h"

#include "engine/base/Report.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/HintPlotType.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/scenes/EventDispCondition.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/SceneMapPanel.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "game/world/scenes/widgets/MapWidgets.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "game/world/scenes/widgets/WidgetRenewal.h"
#include "tables/part_respond_event_def.h"

#include <algorithm>
#include <utility>

using namespace WorldRecords;

COMPONENT_NAME(MapWidgetShow)

bool MapWidgetShow::WaitsUnseen(int id) { return id == WidgetIds::Whirlpool || id == WidgetIds::WashedUp; }

void MapWidgetShow::Created() {
	constexpr int BottleIsRead = 1; // a step of the tutorial
	WightImage = Find<Image>("Image");
	row = CSV::part_respond_event_def::Find(ToInt(node->name));
	if (row) WightInfo = MapInfoModule::StateOf(*row);
	// WightInfo is only looked up when there is a row, so Frame's one check of it covers row as
	// well.
	if (!WightInfo) {
		ReportOnce("错误：元件未找到 " + node->name);
		return node->Show(false);
	}
	// MapWidgets has given the item this picture already, so the first frame need not load it
	// again.
	shownPicture = row->resource_id();
	// Once the tutorial is past step 1 the bottle counts as read, even if its state does not say
	// so yet.
	if (row->id() == WidgetIds::Bottle && Progress().GuideID > BottleIsRead && !WightInfo->IsUse())
		WightInfo->SetIsUse(true);
	ShowName();
}

void MapWidgetShow::ShowName() {
	if (row) SetText("Image/Name", DescFormat::GetDesc(row->name()));
}

void MapWidgetShow::Frame() {
	// A widget under its own rule skips the rest, so its renewal and task hints rest for that
	// frame too.
	if (!WightInfo || FollowsOwnRule()) return;
	if (row->type() == WidgetType::MainTaskFight)
		At("Image/Fight")->Show(PlayerData::Me->mainTaskInfo->TaskState == MainTaskInfo::Runs);
	if (WightInfo->IsUse())
		ShowUsed();
	else
		ShowUnused();
	// This comes after the two branches because they may write the name as well, and the vines'
	// time has to win.
	if (row->id() == WidgetIds::Vineyard) UpdateViticulture();
	ShowPicture(Picture());
}

/// How long the vines of the volcanic island still take.
void MapWidgetShow::UpdateViticulture() {
	auto &vines = VolcanicIsland::VolcanicIsland::Instance->viticulture;
	// The exchange yields the value of the frame before, so the plain name is put back once, in
	// the frame in which growing ends.
	bool grew = std::exchange(isGrowing, vines.IsSown() && vines.isFinishGuide);
	if (isGrowing)
		SetText("Image/Name", DescFormat::GetDesc(row->name()) + Punctuation::Bracketed(vines.GetResidueTime()));
	else if (grew)
		ShowName();
}

/// The first tutorial shows only what it needs, and a few widgets come and go with their riddles.
bool MapWidgetShow::FollowsOwnRule() {
	constexpr int LastStartStep = 99;
	int id = row->id();
	Node &picture = *WightImage->node;
	bool isTutorial = GuidePanel::Me && Progress().GuideID <= LastStartStep;
	if ((isTutorial && id != WidgetIds::Bottle && id != WidgetIds::FireSocket) ||
	    (id == WidgetIds::FireRiddle && !Has(Progress().LookPuzzleAnmationIDs, int(PuzzleAnimationType::着火)))) {
		picture.Show(false);
	} else if (WaitsUnseen(id) && !EventDispCondition::WidgetIsDisp(*row)) {
		if (Progress().IsLookPuzzleAnmation)
			FadeIn();
		else
			picture.Show(false);
	} else {
		return false;
	}
	return true;
}

// A renew_disp of -1 hides the used item; with other values it stays, and Picture chooses its
// look. If the widget comes back, its name carries the time left until TimeLeft gives none.
void MapWidgetShow::ShowUsed() {
	constexpr int Gone = -1;
	WightImage->node->Show(row->renew_disp() != Gone);
	if (!WidgetRenewal::ComesBack(*WightInfo, *row)) return;
	if (auto left = WidgetRenewal::TimeLeft(*WightInfo, *row)) {
		SetText("Image/Name", DescFormat::GetDesc(row->name()) + Punctuation::Bracketed(*left));
		isCountingDown = true;
	} else {
		WidgetRenewal::Renew(*WightInfo);
		ShowUnused();
	}
}

/// Who was fought for the main task stays until the next one begins, without what he had.
bool MapWidgetShow::IsBeaten() const {
	return row->type() == WidgetType::MainTaskFight && PlayerData::Me->mainTaskInfo->TaskState >= MainTaskInfo::Done;
}

void MapWidgetShow::ShowUnused() {
	// Only the first unused frame after a countdown has to take the time out of the name.
	if (std::exchange(isCountingDown, false)) ShowName();
	WightImage->node->Show(row->id() != WidgetIds::HiddenInTutorial || !GuidePanel::Me);
	FadeIn();
	SetTaskHint();
}

// Sown vines go before the general rule. Otherwise a used widget or a beaten opponent takes
// renew_disp if that is above 0; with 0 or -1 the usual picture remains.
int MapWidgetShow::Picture() const {
	if (row->id() == WidgetIds::Vineyard) {
		enum { Growing = 713109, Ripe = 713209 };
		auto &vines = VolcanicIsland::VolcanicIsland::Instance->viticulture;
		if (vines.IsSown()) return vines.IsRipe() ? Ripe : Growing;
	}
	bool hasChanged = (WightInfo->IsUse() || IsBeaten()) && row->renew_disp() > 0;
	return hasChanged ? row->renew_disp() : row->resource_id();
}

void MapWidgetShow::ShowPicture(int picture) {
	// The new number is stored and compared with the old one in one step, so the sprite is loaded
	// only when the number changes.
	if (std::exchange(shownPicture, picture) != picture) MapWidgets::ShowPicture(*node, picture, row->scale());
}

// Opacity grows by the seconds passed, so an item at 0.4 is fully visible after 0.6 seconds.
void MapWidgetShow::FadeIn() { WightImage->color.a = std::min(WightImage->color.a + Clock::Step(), 1.0f); }

void MapWidgetShow::SetTaskHint() {
	constexpr int PyramidStory = 20033;
	if (row->type() == WidgetType::TaskGiver) {
		// The three hints are compared with one state, so at most one of them is visible.
		int state = TaskbarModule::ShowTaskState(row->id());
		At("Image/TaskHint_1")->Show(state == MainTaskInfo::Waits);
		At("Image/TaskHint_2")->Show(state == MainTaskInfo::Runs);
		At("Image/TaskHint_3")->Show(state == MainTaskInfo::Done);
	}
	if (row->id() != WidgetIds::Pyramid) return;
	At("Image/ClickHintTag")->Show(!WightInfo->IsClicked);
	ArrivalPlots::TellAfterWaterClue(PyramidStory, HintPlotType::金字塔);
}
