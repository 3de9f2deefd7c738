/*
 * Draws the chart with a slot for each clue and lets the player put in the ones he owns. ShowClues
 * sets the slots, the course lines and the main button from EscapeClues, so it runs at creation
 * and again after a clue is put in. A tap on a slot stores its id in clue: a placed clue opens its
 * story, another one the TargetInfoUI box, whose PutIn button acts on the stored id. With all
 * clues in place the main button opens FinishUI, which cannot be closed until Frame has drained
 * its cover.
 */
#include "game/world/escape/MainTargetPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/PropModule.h"
#include "game/items/costs/Costs.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/WayOut.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/escape/EscapeClues.h"
#include "game/world/escape/EscapeInfoPanel.h"
#include "tables/island_left_auxiliary_def.h"

#include <algorithm>

COMPONENT_NAME(MainTargetPanel)
SCREEN(MainTargetPanel, .parts = {{"Target", Screen::Guided}}, .world = Screen::SlowAsMenu)

static std::string SlotOf(int clue) { return "Target/" + AsText(clue); }
// The first clue has picture "1" once it is placed and "1_1" until then, the second "2" and "2_1".
static const Sprite *PictureOf(int clue) {
	return LoadSprite::GetTarget(AsText(clue - EscapeClues::First + 1) + (EscapeClues::IsPlaced(clue) ? "" : "_1"));
}

void MainTargetPanel::Created() {
	At("TargetInfoUI")->Show(false);
	At("FinishUI")->Show(false);
	SetText("Title", Word(36));
	SetText("Button/Text", Word(207));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Button", &MainTargetPanel::OnClickConfirm);
	for (int id = EscapeClues::First; id <= EscapeClues::Last; id++)
		OnClick(SlotOf(id), &MainTargetPanel::OnClickPropItem);
	OnClick("TargetInfoUI/PutIn", &MainTargetPanel::OnClickPutIn);
	OnClick("TargetInfoUI/Button", &MainTargetPanel::OnClickTargetInfoUIBtn);
	OnClick("FinishUI", &MainTargetPanel::OnClickFinshClose);
	OnClick("FinishUI/Button", &MainTargetPanel::OnClickFinshClose);
	node->Add<OpenPart>()->close = [this] {
		// Read before the call, as OnClickFinshClose may hide FinishUI. The result is also true
		// while the cover still drains and FinishUI stays open.
		bool isOpen = At("FinishUI")->Shown();
		if (isOpen) OnClickFinshClose();
		return isOpen;
	};
	ShowClues();
}

// The chart

void MainTargetPanel::ShowClues() {
	for (int id = EscapeClues::First; id <= EscapeClues::Last; id++) {
		auto *clue = CSV::island_left_auxiliary_def::Get(id);
		if (!clue) continue;
		bool isFound = EscapeClues::IsPlaced(id) || EscapeClues::IsOwned(id);
		Find<Image>(SlotOf(id))->sprite = PictureOf(id);
		SetText(SlotOf(id) + "/Name", DescFormat::GetDesc(isFound ? clue->get_name() : clue->lack_name()));
		At(SlotOf(id) + "/RedPoint")->Show(isFound && !EscapeClues::IsPlaced(id)); // it can be put in
	}
	ShowCourse();
	ShowAsReady(At("Button"), EscapeClues::IsComplete());
}

/// The course is drawn as far as the last clue on it.
void MainTargetPanel::ShowCourse() {
	static constexpr struct {
		int clue, lines[3];
	} Courses[] = {{60008, {3, 5, 7}}, {60007, {3, 5, 6}}, {60006, {3, 5}}, {60005, {3, 4}},
	               {60004, {3}},       {60003, {3}},       {60002, {2}},    {60001, {1}}};
	auto course = std::ranges::find_if(Courses, [](auto &row) { return EscapeClues::IsPlaced(row.clue); });
	for (int i = 0; i < 3; i++) {
		int line = course == std::end(Courses) ? 0 : course->lines[i];
		auto image = Find<Image>("Target/Line_" + AsText(i + 1));
		image->node->Show(line > 0);
		if (line) image->sprite = LoadSprite::GetTarget("EvolutionLine_" + AsText(line));
	}
}

// One clue

void MainTargetPanel::OnClickPropItem(NodeRef slot) {
	// Stored before the branch, since ShowMissing and later OnClickPutIn read it.
	clue = ToInt(slot->name);
	if (!EscapeClues::IsPlaced(clue)) return ShowMissing();
	Open<EscapeInfoPanel>();
	if (auto *row = CSV::island_left_auxiliary_def::Get(clue); row && EscapeInfoPanel::Me)
		EscapeInfoPanel::Me->Init(row->put_ui_id());
}

void MainTargetPanel::ShowMissing() {
	auto *row = CSV::island_left_auxiliary_def::Get(clue);
	if (!row) return;
	// Decides the whole box: an owned clue shows the name, description and icon of its prop, a
	// missing one the lack texts and its unplaced picture from the chart.
	bool isOwned = EscapeClues::IsOwned(clue);
	std::string missing = DescFormat::GetDesc(row->lack_name());
	At("TargetInfoUI")->Show(true);
	SetText("TargetInfoUI/Title", isOwned ? DescFormat::GetDesc(row->get_name()) : missing);
	SetText("TargetInfoUI/Icon/Name",
	        isOwned ? PropModule::GetPropName(row->active_auxiliary_type(), row->active_auxiliary_id()) : missing);
	SetText("TargetInfoUI/Icon/Num", Word(Words::Count) + Word(Words::Colon) + (isOwned ? "1/1" : "0/1"));
	SetText("TargetInfoUI/Desc", isOwned
	                                 ? PropModule::GetPropDesc(row->active_auxiliary_type(), row->active_auxiliary_id())
	                                 : DescFormat::GetDesc(row->lack_desc())); // where to look for it
	SetText("TargetInfoUI/PutIn/Text", Word(213));
	ShowAsReady(At("TargetInfoUI/PutIn"), isOwned);
	SetText("TargetInfoUI/Button/Text", Word(Words::Confirm));
	Find<Image>("TargetInfoUI/Icon")->sprite =
	    isOwned ? LoadSprite::GetMaterialSprite(row->active_auxiliary_type(), row->active_auxiliary_id(), -1)
	            : PictureOf(clue);
}

void MainTargetPanel::OnClickPutIn() {
	// On failure the box stays open and the chart is left as it was.
	if (!EscapeClues::PutIn(clue)) return Toast(Costs::NotEnough);
	At("TargetInfoUI")->Show(false);
	ShowClues();
	Toast(615);
}

void MainTargetPanel::OnClickTargetInfoUIBtn() { At("TargetInfoUI")->Show(false); }

// The end

void MainTargetPanel::OnClickConfirm() {
	// Asked again here, so that the outcome does not depend on how ShowClues made the button look.
	if (!EscapeClues::IsComplete()) return Toast(217);
	At("FinishUI")->Show(true);
	// Filled anew at each opening; a leftover 0 would let the first tap close the ending at once.
	Find<Image>("FinishUI/Zhedang")->fill.amount = 1;
	SetText("FinishUI/Title", Word(36));
	SetText("FinishUI/Desc", Word(214) + "\n" + Word(215) + "\n" + Word(216));
	SetText("FinishUI/Button/Text", Word(Words::Confirm));
}

void MainTargetPanel::Frame() {
	if (!At("FinishUI")->Shown()) return;
	auto fog = Find<Image>("FinishUI/Zhedang");
	// Opacity and fill shrink together. Steps of 0.25 would give 0.75, 0.5, 0.25 and 0, and the
	// lower bound keeps a longer last step from going below 0.
	fog->color.a = fog->fill.amount = std::max(fog->fill.amount - Clock::Step(), 0.0f);
}

void MainTargetPanel::OnClickFinshClose() {
	// Taps on FinishUI, its button and the panel's close hook all end here, and do nothing before
	// the fill is 0.
	if (Find<Image>("FinishUI/Zhedang")->fill.amount <= 0) At("FinishUI")->Show(false);
}
