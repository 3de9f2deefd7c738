/*
 * Lists the levels of the trial and lets the player fight the present one. Init draws the whole
 * list on creation and after each trial fight, won or lost; Frame then keeps only the present
 * cell's text and the SpeedUp part current. While TrialFailTime is not 0, a tap on the present
 * level opens the advert panel for shortening the pause instead of the fight.
 */
#include "game/modes/handymen/trials/HandymanTrialPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/encounters/fight/EventFight.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/roster/Roster.h"
#include "game/modes/lost_land/LostLandBossPanel.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "tables/monster_def.h"
#include "tables/partner_monster_def.h"

#include <algorithm>

COMPONENT_NAME(HandymanTrialPanel)
SCREEN(HandymanTrialPanel, .taps = Screen::Guided)

/// The level that can be fought, from 0 on.
static int Present() { return std::clamp(Handymen().TrialLv, 1, HandymanTrials::TrialLevels) - 1; }

void HandymanTrialPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Shop", [] {
		if (auto shop = Open<SmallShopPanel>()) shop->Init(SmallShopType::帮工商店);
	});
	for (int i = 0; i < HandymanTrials::TrialLevels; i++) OnClick(Format("List/{0}", i), [i] { OnClickBossItem(i); });
	OnClick("SpeedUp/Ad", [this] {
		AdvertisementHintPanel::Ask(AdvertisementType::帮工试炼Boss冷却加速);
		At("SpeedUp")->Show(false);
	});
	OnClick("SpeedUp/Ret", [this] { At("SpeedUp")->Show(false); });
	EventFight::ended->Add(*this, [this](FightType type, bool) {
		if (type == FightType::帮工试炼Boss) Init();
	});
	Init();
}

void HandymanTrialPanel::Init() {
	enum : int { StageAndFight = 1539 };
	SetText("Level", Format(Word(StageAndFight), Handymen().Layers, Handymen().TrialLv));
	At("SpeedUp")->Show(false);
	InitBossItem();
}

void HandymanTrialPanel::InitBossItem() {
	enum : int { Passed = 1542 };
	// With TrialLv 4 the present index is 3: cells 0 to 2 are marked as passed, cell 3 carries the
	// time left, and the later ones have no text.
	int index = 0, present = Present();
	for (const auto &boss : CSV::partner_monster_def::ms_table) {
		// Rows of other ladders are passed over without counting, so index numbers cells and not
		// rows; trial rows beyond the last cell are ignored.
		if (boss.type() != HandymanTrials::Trial || index == HandymanTrials::TrialLevels) continue;
		NodeRef item = At(Format("List/{0}", index));
		auto *monster = CSV::monster_def::Find(boss.monster_id());
		item->Find<Image>("Icon")->sprite = monster ? LoadSprite::GetUnitIcon(monster->res_id()) : nullptr;
		item->At("Now")->Show(index == present);
		item->At("Passed")->Show(index < present);
		item->Find<Text>("Text")->text = index < present ? Word(Passed) : index == present ? TimeLeft() : "";
		index++;
	}
	// Cells without a row are hidden.
	for (; index < HandymanTrials::TrialLevels; index++) At(Format("List/{0}", index))->Show(false);
}

/// Empty when the present level can be fought.
std::string HandymanTrialPanel::TimeLeft() {
	if (Handymen().TrialFailTime == 0) return "";
	return TimeFormat::GetTimeFormat_2(int64_t(HandyManModule::GetTrialMakeCoolNeedTime()), "时分秒", ":");
}

void HandymanTrialPanel::Frame() {
	// Before TimeLeft, so that a pause that has run out gives an empty text and no negative time.
	if (Handymen().TrialFailTime != 0) HandyManModule::UpdateTrialByTime();
	std::string left = TimeLeft();
	SetText(Format("List/{0}/Text", Present()), left);
	if (!At("SpeedUp")->Shown()) return;
	// When the pause ends while this part is open, it closes by itself.
	At("SpeedUp")->Show(!left.empty());
	SetText("SpeedUp/Time", left);
}

void HandymanTrialPanel::OnClickBossItem(int index) {
	constexpr int OneBeforeFirst = 13440; // a text
	if (index > Present()) return Toast(OneBeforeFirst);
	if (index < Present()) return;
	if (Handymen().TrialFailTime != 0) {
		if (auto ways = Open<AdFunctionPanel>()) ways->Init(AdvertisementType::帮工试炼加速);
		return;
	}
	auto *boss = HandyManModule::GetBoss(HandymanTrials::Trial);
	if (auto panel = boss ? Open<LostLandBossPanel>() : nullptr)
		panel->Init(boss->monster_id(), HandyManModule::GetRewards(HandymanTrials::Trial), FightType::帮工试炼Boss);
}

void HandymanTrialPanel::InitSpeedUpUI() {
	// Shown first, because Frame fills this part only when it is visible; without a pause Frame
	// hides it again at once.
	At("SpeedUp")->Show(true);
	Frame();
}
