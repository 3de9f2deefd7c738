/*
 * Shows one flag at a time, chosen by its tab, for the player's own museum or for one that is
 * being visited. A filled list of visited flags takes the place of the player's own and turns off
 * the buttons that change something. OnClickTag sets the type and InitFlagInfo redraws the whole
 * view from it; InitReward redraws just the gathered time and goods, and also runs on
 * flagsChanged. Upgrading, collecting and choosing a pattern work on the flag and then refresh
 * what they touched.
 */
#include "game/modes/museum/flags/MuseumFlagPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/items/costs/CostLine.h"
#include "game/items/rewards/RewardList.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/flags/FlagPicture.h"
#include "game/modes/museum/flags/MuseumSelectPatternPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/museum_flag.h"

#include <algorithm>

namespace Museum {

COMPONENT_NAME(MuseumFlagPanel)
SCREEN(MuseumFlagPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}})

void MuseumFlagPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	for (int type : MuseumFlag::flagTypeList) OnClick("Tag/" + AsText(type), [this, type] { OnClickTag(type); });
	for (const char *button : {"SelectPattern", "Pattern"}) OnClick(button, [this] { OnClickSelectPattern(); });
	OnClick("Reward/Receive", [this] { OnClickReceiveReward(); });
	OnClick("UpgradationButton", [this] { InitUpgradationPanel(); });
	OnClick("AttributeButton", [this] { InitAttributePanel(); });
	OnClick("UpgradationPanel/Button", [this] { OnClickUpgradation(); });
	OnClick("UpgradationPanel/Ret", [this] { At("UpgradationPanel")->Show(false); });
	MuseumFlags::flagsChanged->Add(*this, [this] { InitReward(); });
	auto &museum = *Museum::Instance->museumViewData;
	// Has to be filled before the first tab is chosen, as Flags decides by it whose flags are
	// shown.
	if (!museum.IsOwn()) visited = museum.Flags();
	if (!Flags().empty()) OnClickTag(Flags()[0].flagType);
}

std::vector<MuseumFlag> &MuseumFlagPanel::Flags() {
	return visited.empty() ? Museum::Instance->museumFlagList : visited;
}

// Needs a flag of the chosen type in the list; OnClickTag turns other types away before it sets
// currentClickTag.
MuseumFlag &MuseumFlagPanel::Flag() { return *std::ranges::find(Flags(), currentClickTag, &MuseumFlag::flagType); }

/// Whether the player can do something with it.
bool MuseumFlagPanel::IsOpened() { return visited.empty() && Flag().Row() && Flag().Row()->open() == 1; }

void MuseumFlagPanel::OnClickTag(int tagID) {
	if (std::ranges::find(Flags(), tagID, &MuseumFlag::flagType) == Flags().end()) return;
	currentClickTag = tagID;
	for (int type : MuseumFlag::flagTypeList) ShowAsTab(At("Tag/" + AsText(type)), type == tagID);
	InitFlagInfo();
}

void MuseumFlagPanel::InitFlagInfo() {
	const MuseumFlag &flag = Flag();
	FlagPicture::Show(At("Flag"), &flag);
	Find<Text>("Attribute/Viewport/Content/Text")->text =
	    MuseumFlag::GetAttributeDesc(flag.currentFlagID, visited.empty());
	bool isOpened = IsOpened();
	// The "Make" notice is for an own flag that is not open yet. On a visit isOpened is false as
	// well, so neither the notice nor the buttons appear.
	At("Make")->Show(!isOpened && visited.empty());
	for (const char *button : {"SelectPattern", "Pattern"}) At(button)->Show(isOpened);
	At("UpgradationButton")->Show(isOpened && flag.NextRow());
	InitReward();
}

void MuseumFlagPanel::InitReward() {
	// HowItPays is the text 3124.
	enum { OwnFlag = 3123, HowItPays };
	const MuseumFlag &flag = Flag();
	const CSV::museum_flag *row = flag.Row();
	bool pays = row && row->time() > 0;
	At("Reward")->Show(pays);
	if (!pays) return;
	bool isOpened = IsOpened();
	// An own open flag also tells the minutes gathered so far and today's, rounded down; otherwise
	// just the table's interval and limits are given.
	SetText("Reward/Text", isOpened ? Format(Word(OwnFlag), row->time(), int(flag.totalTime / 60),
	                                         int(flag.todayRewardTime / 60), row->day_max_time(), row->max_time())
	                                : Format(Word(HowItPays), row->time(), row->day_max_time(), row->max_time()));
	Records<PropInfo> goods;
	// An own open flag lists what waits to be collected, with counts of 0 before the first period
	// is full; others show what one period would bring.
	for (const PropInfo &prop : flag.Goods(isOpened ? flag.Periods() : 1))
		goods.push_back(std::make_shared<PropInfo>(prop));
	Find<RewardList>("Reward/Material")->Show(goods, true);
	std::vector<std::string> each;
	for (const PropInfo &prop : flag.Goods(1)) each.push_back(AsText(prop.Num));
	SetText("Reward/Each",
	        isOpened ? Word(Words::EachTime) + Word(Words::Colon) + Join(each, Punctuation::Also()) : "");
	At("Reward/Receive")->Show(isOpened && flag.HasReward());
}

void MuseumFlagPanel::Compare(int flagID, bool isOffer) {
	enum { WhatItGives = 3102, Upgrade = 3105 };
	NodeRef panel = At("UpgradationPanel");
	panel->Show(true);
	panel->Find<Text>("Title")->text = Word(isOffer ? Upgrade : WhatItGives);
	panel->Find<Text>("Current")->text = MuseumFlag::GetAttributeDesc(Flag().currentFlagID);
	panel->Find<Text>("Next")->text = MuseumFlag::GetAttributeDesc(flagID);
	panel->Find<CostLine>("Consume")->Show(MuseumFlags::UpgradeCost(Flag()));
	for (const char *part : {"Consume", "Button"}) panel->At(part)->Show(isOffer);
}

void MuseumFlagPanel::InitUpgradationPanel() {
	// Offers the next level, or closes the comparison at the top. As it also runs after each
	// upgrade, the player can go on raising without opening it again.
	if (auto *next = Flag().NextRow()) return Compare(next->id(), true);
	At("UpgradationPanel")->Show(false);
}

/// What the best flag of this type gives.
void MuseumFlagPanel::InitAttributePanel() {
	// Works on a copy, so that climbing to the top level leaves the real flag as it is.
	MuseumFlag best = Flag();
	while (best.NextRow()) best.FlagUpgradation();
	Compare(best.currentFlagID, false);
}

void MuseumFlagPanel::OnClickUpgradation() {
	enum { IsBetter = 3109 };
	if (!MuseumFlags::Upgrade(Flag())) return Toast(Costs::NotEnough);
	Toast(IsBetter);
	// The signal sent by Upgrade refreshes just the reward part, so the picture, bonuses and
	// buttons are redrawn here.
	InitFlagInfo();
	InitUpgradationPanel();
}

void MuseumFlagPanel::OnClickReceiveReward() {
	Records<PropInfo> goods;
	// Receive empties the flag's time and puts the goods into the bag at once; the panel that
	// opens below merely shows them.
	for (const PropInfo &prop : MuseumFlags::Receive(Flag())) goods.push_back(std::make_shared<PropInfo>(prop));
	if (goods.empty()) return;
	if (auto panel = Open<ShowRewardPanel>()) panel->Init(Word(Words::LookWhatYouGot), goods, 0, "", {});
	InitReward();
}

void MuseumFlagPanel::OnClickSelectPattern() {
	auto panel = Open<MuseumSelectPatternPanel>();
	if (!panel) return;
	// Keeps the type instead of a reference to the flag, because the list may have moved its flags
	// by the time a pattern is chosen, and another tab may be open. The choice is stored even if
	// this panel is gone by then; self is tested just for the redraw.
	panel->Init(Flag(), [self = Ref(this), type = currentClickTag](int pattern) {
		auto flag = std::ranges::find(Museum::Instance->museumFlagList, type, &MuseumFlag::flagType);
		flag->selectPattern = pattern;
		(*MuseumFlags::flagsChanged)();
		if (self) self->InitFlagInfo();
	});
}

}
