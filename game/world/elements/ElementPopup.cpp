/*
 * Fills the pop-up of a map element from its row in part_respond_event_def and, in WorkPopup, runs
 * the timed work behind its button. Present finds the row that the other methods read without
 * asking, so it has to succeed first. InitState_1 shows the start and InitState_2 fills the bar
 * over many frames. The cost is checked after that: InitState_3 follows when it is at hand,
 * otherwise InitState_1 again.
 */
#include "game/world/elements/ElementPopup.h"

#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/part_respond_event_def.h"

void ElementPopup::Created() {
	OnClick("Button", &ElementPopup::OnClickBtn);
	OnClick("Ret", &ElementPopup::OnClickRet);
	OnClick("Cost/Help", &ElementPopup::OnClickMaterialHelp);
}

bool ElementPopup::Present(int id) {
	row = CSV::part_respond_event_def::Get(id);
	At("Icon")->Show(row);
	ShowCostLine("");
	if (!row) return false;
	SetText("Title", DescFormat::GetDesc(row->name()));
	Find<Image>("Icon")->sprite = LoadSprite::GetPartRespond(row->resource_id());
	ShowTexts(row->desc_begin(), row->button_begin());
	return true;
}

bool ElementPopup::Present(MapWidgetNature *widgetNature) {
	// The pop-up outlives this frame, so it keeps the record through Hold and not by the bare
	// pointer.
	state = widgetNature ? MapElementModule::Hold(*widgetNature) : nullptr;
	if (state && Present(state->ID)) return true;
	Close();
	return false;
}

void ElementPopup::ShowTexts(std::string_view desc, std::string_view button) {
	SetText("Desc", DescFormat::GetDesc(desc));
	SetText("Button/Text", DescFormat::GetDesc(button));
}

void ElementPopup::ShowCost(const ElementCost &cost) {
	if (cost.IsOnlyLookedAt()) ShowTexts(row->desc_begin(), row->button_end());
	ShowCostLine(cost.Exists() ? cost.Line() : "");
	// The lambda owns a copy of the cost, since callers such as InitState_1 pass a temporary, and
	// counts the bag anew at each call.
	if (cost.Exists()) Uncovered::Keep(Find<Text>("Cost/Text"), [cost] { return cost.Line(); });
	// Has to follow ShowCostLine, which hides the help each time.
	At("Cost/Help")->Show(!DescFormat::GetDesc(row->no_auxiliary_desc()).empty());
}

void ElementPopup::ShowCostLine(std::string line) {
	At("Cost")->Show(!line.empty());
	At("Cost/Help")->Show(false);
	SetText("Cost/Text", std::move(line));
}

void ElementPopup::OnClickMaterialHelp() {
	if (auto help = Open<ShowHintInfoPanel>())
		help->Init(Word(Words::Note), DescFormat::GetDesc(row->no_auxiliary_desc()));
}

void WorkPopup::InitState_1() {
	hasBegun = false;
	At("Slider")->Show(false);
	ShowTexts(row->desc_begin(), row->button_begin());
	ShowCost(Cost());
}

void WorkPopup::InitState_2() {
	hasBegun = true;
	ShowCostLine("");
	Run(UpdateSlider());
}

Task WorkPopup::UpdateSlider() {
	if (row->open_time() >= 1) {
		ShowTexts(row->desc_process(), row->button_process());
		At("Slider")->Show(true);
		auto bar = Find<Image>("Slider/Image");
		// With open_time 4 and steps of 0.5 the bar grows by 0.125 a frame and is full after 8.
		for (float filled = 0; filled < 1; filled += Clock::Step() / float(row->open_time())) {
			bar->fill.amount = filled;
			co_await NextFrame();
		}
		At("Slider")->Show(false);
	}
	// The world has gone on meanwhile, and may have used up what was there.
	if (Cost().Check())
		InitState_3();
	else
		InitState_1();
}
