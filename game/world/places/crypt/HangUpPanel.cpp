/*
 * Pays out what the crypt has gathered while the panel is being built, then shows it: the time
 * passed, the rewards that come at a fixed rate, and the other finds. The amounts are read from
 * the lists in the player's crypt record, which are still filled after the payout.
 */
#include "game/world/places/crypt/HangUpPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/PropInfo.h"
#include "game/items/PropModule.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/readers/Reading.h"
#include "game/items/rewards/RewardList.h"
#include "game/save/PlayerData.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/world/places/crypt/HangUpModule.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tables/cave_content_def.h"

COMPONENT_NAME(HangUpPanel)

namespace {
enum : int { TimePassed = 831, EachMinute = 833, Help1 = 839, Help2 = 840, Help3 = 841, Help4 = 842 };
}

void HangUpPanel::Created() {
	// Settling comes first, because the payout hands over what it worked out. The idle time is
	// read before GatherFromNow starts a new period, or the panel would show hardly any time at
	// all.
	HangUpModule::SettlementBonus();
	HangUpModule::putRewardInBack();
	SetText("Time", Word(TimePassed) + TimeFormat::GetTimeFormat_2(HangUpModule::IdleSeconds(), "时分", ""));
	HangUpModule::GatherFromNow();

	ClosesOn({"Ret", "True"});
	OnClick("HelpBtn", [this] { At("HelpUI")->Show(true); });
	OnClick("HelpUI/True", [this] { At("HelpUI")->Show(false); });
	SetText("HelpUI/Desc", Reading::Lines({Help1, Help2, Help3, Help4}));
	ShowFixedRewards();
	const Records<PropInfo> &others = PlayerData::Me->monsterCryptInfo->OtherPropList;
	Find<RewardList>("Other")->Show(others);
	At("Null")->Show(others.empty());
}

void HangUpPanel::ShowFixedRewards() {
	auto *storey = HangUpModule::Storey();
	// Without a storey the fixed part stays empty, while Created still shows the other finds.
	if (!storey) return;
	for (int slot = 1;
	     Cost rate : Costs::Of(storey->handup_reward_type(), storey->handup_reward_id(), storey->handup_reward_num())) {
		// The path is built before slot++ on the next line, so the first clone is named "1" and is
		// found under "Fix/1".
		std::string path = "Fix/" + AsText(slot);
		PanelUtil::CloneObj(At("FixItem"), At("Fix"))->name = AsText(slot++);
		int given = HangUpModule::GetDropNum(PlayerData::Me->monsterCryptInfo->FixPropList, rate.type, rate.id);
		SetText(path + "/Name", PropModule::GetPropName(rate.type, rate.id));
		SetText(path + "/Num", Word(Words::Count) + Word(Words::Colon) + AsText(given));
		SetText(path + "/Rate", Format(Word(EachMinute), rate.count));
		SetPicture(path + "/Icon", LoadSprite::GetMaterialSprite(rate.type, rate.id));
		OnClick(path + "/Icon", [rate] { PropInfoPanel::Show(rate.type, rate.id, rate.count); });
	}
}
