/*
 * Describes a box from its grid row and the event that belongs to it. Init fills the texts and
 * takes the list of rewards from Prospects; nothing is changed, and both buttons merely close the
 * panel. For a path the description also tells how far it leads, and there are no rewards to list.
 */
#include "game/modes/lost_land/events/LostLandTrellisPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/rewards/DropPreview.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/lost_land/LostLandEvents.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/events/LostLandPassPanel.h"
#include "game/ui/Screen.h"
#include "tables/lostland_event_def.h"
#include "tables/lostland_grid_def.h"
#include "tables/raffle_def.h"

COMPONENT_NAME(LostLandTrellisPanel)
SCREEN(LostLandTrellisPanel, .taps = Screen::Guided)

namespace {

// The level is used directly as an index and must be from 0 to 4; level 2 is red. Each entry holds
// the three languages of a name, from which DescFormat::GetDesc makes the text.
const char *ColourOf(int level) {
	static constexpr const char *Colours[] = {"白色#白色#white", "蓝色#藍色#blue", "红色#紅色#red", "紫色#紫色#purple",
	                                          "黄色#黃色#yellow"};
	return Colours[level];
}

/// A wheel's prizes, or what is to be found.
Records<PropInfo> Prospects(const CSV::lostland_event_def &event) {
	Records<PropInfo> items;
	if (event.event_type() == LostLandEvents::Path) return items;
	if (event.event_type() != LostLandEvents::Wheel) return DropPreview(event.drop_id());
	// For a wheel the first value of event_paras2 is the id of its raffle row. If there is no such
	// row the list stays empty, and Init then leaves out the heading as well.
	if (auto *wheel = CSV::raffle_def::Get(Truncate(event.event_paras2()[0])))
		for (int i = 0; i < wheel->item_types().size(); i++)
			items.push_back(std::make_shared<PropInfo>(
			    PropInfo{.ID = wheel->item_ids()[i], .Type = wheel->item_types()[i], .Num = wheel->item_nums()[i]}));
	return items;
}

} // namespace

void LostLandTrellisPanel::Created() {
	for (const char *button : {"Ret", "True"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
}

void LostLandTrellisPanel::Init(int box) {
	enum : int { Rewards = 1141, Colour = 1140, Stops = 1672, NoLimit };
	auto *row = CSV::lostland_grid_def::Get(box);
	auto *event = LostLandEvents::Of(box);
	// The row gives the number of stops and the event gives the texts, so without either there is
	// nothing to show.
	if (!row || !event) return LoadPanel::ClosePanel(node);
	SetText("Title", DescFormat::GetDesc(event->name()));
	bool isPath = event->event_type() == LostLandEvents::Path;
	SetText("Desc",
	        DescFormat::GetDesc(event->event_desc()) + (isPath ? "\n" + LostLandPassPanel::HowFar(*event) : ""));
	SetText("Colour", Word(Colour) + DescFormat::GetDesc(ColourOf(LostLandModule::GetBoxLv(box))));
	// A negative limit_time means that the box has no limit, and is replaced by words.
	SetText("Stops", Word(Stops) + (row->limit_time() < 0 ? Word(NoLimit) : AsText(row->limit_time())));
	Records<PropInfo> prospects = Prospects(*event);
	SetText("RewardTitle", prospects.empty() ? "" : Word(Rewards));
	Find<RewardList>("Reward")->Show(prospects);
}
