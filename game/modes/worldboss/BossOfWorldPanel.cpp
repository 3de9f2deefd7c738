/*
 * Builds the world boss's main screen and decides when the service is asked and when a fight may
 * begin. Created binds buttons and captions and listens to two signals: the record being loaded
 * and the date changing. FirstFrame puts the shared record in order, draws the boss, and then
 * either claims rewards from a fresh list or requests a new one. TakeMatch draws the boss again
 * once a record is loaded, as the match may have changed. Frame rewrites place, score and tries
 * from the shared data, so no other method has to refresh them. Fights and bought tries both pass
 * through KnowsTries first.
 */
#include "game/modes/worldboss/BossOfWorldPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/RankRewards.h"
#include "game/modes/ranks/Ranking.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/modes/worldboss/BossOfWorldExchangePanel.h"
#include "game/modes/worldboss/BossOfWorldFightPanel.h"
#include "game/modes/worldboss/BossOfWorldModule.h"
#include "game/modes/worldboss/BossofWorldChartsPanel.h"
#include "game/modes/worldboss/RecoveryTimesPanel.h"
#include "game/modes/worldboss/RewardExplainPanel.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/Boss_of_World.h"
#include "tables/Boss_of_World_def.h"

#include <algorithm>

COMPONENT_NAME(BossOfWorldPanel)
SCREEN(BossOfWorldPanel, .hidesHealth = true)

namespace {

enum : int {
	WorldBoss = 1297,
	Ranks = 1298,
	AboutBoss = 1300,
	Deals = 1301,
	WeakTo = 1302,
	Ability = 1303,
	MyRecord = 1304,
	Store = 1309,
	Fight = 1310,
	TriesNow = 1312,
	LeavingIsFree = 1314
};

// While the list counts as fresh by this measure, opening the screen again need not trouble the
// service.
constexpr double GoodFor = 300; ///< seconds

/// The tries and the boss come with it.
void AskForList() {
	Open<LoadingPanel>();
	ServicesDataMethod::GetRankList(RankLists::WorldBoss);
}

} // namespace

void BossOfWorldPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Left/Rank", [] { Open<BossofWorldChartsPanel>(); });
	OnClick("Left/RewardExplain", [] { Open<RewardExplainPanel>(); });
	OnClick("Right/BuyTimes", [this] {
		// The new day's tries would take the place of one that is bought now.
		if (!BossOfWorldModule::BossOfWorldIsOpen()) return Toast(BossOfWorldModule::Sleeps);
		// If the tries are not known yet, this tap sends the request, and the purchase opens only
		// if they are known right after it.
		if (KnowsTries()) Open<RecoveryTimesPanel>();
	});
	OnClick("Right/Exchange", [] {
		if (auto store = Open<BossOfWorldExchangePanel>()) store->Init(ThePointsStoreType::世界Boss, true);
	});
	OnClick("Right/Fight", &BossOfWorldPanel::OnClickFightBtn);
	OnClick("FightHintUI/True", &BossOfWorldPanel::OnClickFightUITrueBtn);
	OnClick("FightHintUI/False", [this] { At("FightHintUI")->Show(false); });
	const std::pair<const char *, int> Captions[] = {
	    {"Title", WorldBoss},
	    {"Left/Rank/Text", Ranks},
	    {"Left/RewardExplain/Text", Words::Rewards},
	    {"Right/BossInfo/Title", AboutBoss},
	    {"Right/RankInfo/Title", MyRecord},
	    {"Right/BuyTimes/Text", Words::MoreTries},
	    {"Right/Exchange/Text", Store},
	    {"Right/Fight/Text", Fight},
	    {"FightHintUI/Title", Words::Note},
	    {"FightHintUI/Hint", LeavingIsFree},
	    {"FightHintUI/True/Text", Words::Confirm},
	    {"FightHintUI/False/Text", Words::Cancel},
	};
	for (auto [path, word] : Captions) SetText(path, Word(word));
	BossOfWorld::loaded->Add(*this, [this] { TakeMatch(); });
	// The tries known so far belong to yesterday, so a new day needs the list again even while the
	// screen stays open.
	UpdateChains::dateChanged->Add(*this, [] {
		BossOfWorldModule::UpdateBossHp();
		AskForList();
	});
}

void BossOfWorldPanel::FirstFrame() {
	BossOfWorld &boss = BossOfWorldModule::Record();
	BossOfWorldModule::UpdateBossHp();
	// The limit comes from a table and may be lower than what the record holds. With a limit of 5,
	// a stored 7 becomes 5 and a stored -1 becomes 0. Without settings there is nothing to measure
	// against, and the number stays.
	if (auto *row = BossOfWorldModule::Settings())
		boss.HaveFightTimes = std::clamp(boss.HaveFightTimes, 0, row->battle_time_limit());
	ShowBoss();
	GetRankList();
	// std::exchange sets the flag and returns its old value, so the event is sent only when the
	// flag was still false.
	if (!std::exchange(boss.IsOpen, true)) TalkingDataMoudle::GameEventMonitor("无尽Boss_开启");
}

void BossOfWorldPanel::ShowBoss() {
	auto *boss = BossOfWorldModule::Boss();
	auto *settings = BossOfWorldModule::Settings();
	if (!boss || !settings) return;
	// A caption of 0 means none; otherwise its word goes in front of the description.
	auto put = [this](const char *path, std::string_view text, int caption = 0) {
		SetText(path, (caption ? Word(caption) : "") + DescFormat::GetDesc(text));
	};
	put("Left/BossName", boss->boss_name());
	put("Left/Desc", boss->boss_desc());
	put("Left/Hint", settings->settling_day_desc());
	put("Right/BossInfo/DamageType", boss->damage_type_desc(), Deals);
	put("Right/BossInfo/WeaknessType", boss->weakness_damage_desc(), WeakTo);
	put("Right/BossInfo/Ability", boss->special_ability_desc(), Ability);
	put("Right/Hint", settings->battle_time_desc());
	Find<Image>("Left/Icon")->sprite = LoadSprite::GetWorldBossPic(boss->boss_res());
}

void BossOfWorldPanel::GetRankList() {
	// Both conditions are needed: a list fetched shortly before midnight may still be fresh, but
	// the tries it brought are not today's.
	if (BossOfWorldModule::AreTriesKnown() && Ranking::IsFresh(Ranking::Of(RankLists::WorldBoss), GoodFor))
		return RankRewards::Claim(RankLists::WorldBoss);
	AskForList();
}

/// Everything is known now, perhaps of another boss.
void BossOfWorldPanel::TakeMatch() {
	ShowBoss();
	// Rewards go first. While there are some to claim, the question for a name is put off until a
	// load that brings none.
	if (Ranking::Of(RankLists::WorldBoss).Rewards.Size() > 0) return RankRewards::Claim(RankLists::WorldBoss);
	if (BossOfWorldModule::Record().MyName.empty()) LoadPanel::AddPanel("ResetNameHintPanel");
}

void BossOfWorldPanel::Frame() {
	const LoadRankInfo &list = Ranking::Of(RankLists::WorldBoss);
	SetText("Right/RankInfo/Rank", Word(Words::Rank) + Ranking::MyPlace(list));
	SetText("Right/RankInfo/Integral",
	        Word(Words::ScoreIs) + (Ranking::IsKnown(list) ? AsText(list.FightGrades) : "–"));
	const BossOfWorld &boss = BossOfWorldModule::Record();
	bool isKnown = BossOfWorldModule::AreTriesKnown();
	if (auto *row = BossOfWorldModule::Settings())
		SetText("Right/ResidualsTimes", Format("{0}{1}/{2}", Word(Words::TriesLeft),
		                                       isKnown ? AsText(boss.HaveFightTimes) : "–", row->battle_time_limit()));
	// Unknown tries leave the button looking ready, because a tap on it is what makes MayFight ask
	// the service. Only a known 0 or the closed mode dims it.
	bool hasTries = !isKnown || boss.HaveFightTimes > 0;
	ShowAsReady(At("Right/Fight"), hasTries && BossOfWorldModule::BossOfWorldIsOpen());
}

/// If not, the service is asked once more, which tells the player what is wrong.
bool BossOfWorldPanel::KnowsTries() {
	// The second look succeeds only if the request was answered at once. Otherwise the caller
	// gives up, and the player has to tap again.
	if (!BossOfWorldModule::AreTriesKnown()) GetRankList();
	return BossOfWorldModule::AreTriesKnown();
}

// Goes from the cheapest test to the last: the opening hours, then whether the tries are known,
// then whether one is left. The number may be read only after KnowsTries, as it could be
// yesterday's.
bool BossOfWorldPanel::MayFight() {
	if (!BossOfWorldModule::BossOfWorldIsOpen()) return Toast(BossOfWorldModule::Sleeps), false;
	if (!KnowsTries()) return false;
	bool hasTries = BossOfWorldModule::Record().HaveFightTimes > 0;
	if (!hasTries) Toast(Words::TriesUsedUp);
	return hasTries;
}

void BossOfWorldPanel::OnClickFightBtn() {
	if (!MayFight()) return;
	int tries = BossOfWorldModule::Record().HaveFightTimes;
	SetText("FightHintUI/NowTimes", Word(TriesNow) + AsText(tries));
	// MayFight has made sure of at least one try, so this cannot fall below 0: with 3 left the
	// hint reads 3 and 2.
	SetText("FightHintUI/NextTimes", AsText(tries - 1));
	At("FightHintUI")->Show(true);
}

void BossOfWorldPanel::OnClickFightUITrueBtn() {
	At("FightHintUI")->Show(false);
	// Tested a second time, because the hint may have stood open past closing time or midnight. No
	// try is taken here.
	if (MayFight()) Open<BossOfWorldFightPanel>();
}
