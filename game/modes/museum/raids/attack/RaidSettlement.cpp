/*
 * Reports a finished raid, books what it brought and tells the player. Report picks one of two
 * requests, whose answer goes to IntrusionAnswered or StealAnswered. These book at once but hand
 * their messages to Tell, because the answer may arrive while the last fight is still being
 * watched. Tell and Show meet in the raid's isSeen and tell: whichever comes second sets off the
 * messages.
 */
#include "game/modes/museum/raids/attack/RaidSettlement.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/DropModule.h"
#include "game/items/PropInfo.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/raids/attack/MuseumIntrusionSettlePanel.h"
#include "game/modes/museum/showroom/MuseumShowroomPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/AskUntilAnswered.h"
#include "game/world/clock/TimeSchedule.h"

namespace Museum {

using AttackType = MuseumCombatProcess::AttackType;
using Machines = MuseumResourceMachine;
using Bounties = IslandAssassin::IslandAssassin;

enum Result { Success = 1, Failure = 2 };
enum : int {
	DoesNotCount = 3394,
	RevengeFailed = 3426,
	Points = 3455,
	NotBorrowed = 3490,
	NotTakenBack = 3491,
	Borrowed = 3505,
	TakenBack = 3506,
	IsLost = 8151,
	SendAgain = 8152,
	GiveUp = 8153
};

void RaidSettlement::Report(const std::shared_ptr<MuseumCombatProcess> &raid) {
	auto lost = [raid] {
		auto giveUp = [raid] {
			Museum::GiveUpRaid(*raid);
			Toast(DoesNotCount);
		};
		// Sending again runs Report anew with the same raid, so the question returns if that is
		// lost too.
		TimeSchedule::Me->Run(AskUntilAnswered(
		    Word(IsLost), SendAgain, GiveUp, [raid] { Report(raid); }, giveUp, true));
	};
	auto hand = [raid](auto answered) {
		return [raid, answered](const Json &answer) {
			// After a null nothing is booked and tell stays empty, so Show has nothing to say.
			if (!answer.IsNull()) answered(raid, answer); // else it was refused, of which the player knows
		};
	};
	Note(*raid);
	// Relies on the order of AttackType: the kinds from Steal on are reported as thefts, those
	// before it as intrusions.
	if (raid->attackType >= AttackType::Steal)
		Museum::ReportMuseumStealResult(*raid, hand(StealAnswered), lost);
	else
		Museum::ReportIntrusionResult(*raid, hand(IntrusionAnswered), lost);
}

void RaidSettlement::Show(const std::shared_ptr<MuseumCombatProcess> &raid) {
	raid->isSeen = true;
	// The exchange empties tell before it runs, so the messages come once. If there is no answer
	// yet, isSeen makes Tell call Show later.
	if (auto tell = std::exchange(raid->tell, {})) tell();
}

void RaidSettlement::Tell(const std::shared_ptr<MuseumCombatProcess> &raid, std::function<void()> tell) {
	raid->tell = std::move(tell);
	if (raid->isSeen) Show(raid);
}

void RaidSettlement::Note(const MuseumCombatProcess &raid) {
	const char *what = raid.attackType == AttackType::Steal       ? "盗窃战斗完成"
	                   : raid.attackType == AttackType::Recapture ? "夺回战斗完成"
	                   : raid.isTeam                              ? "以集结形式掠夺完成"
	                                                              : "战斗完成";
	// A team raid notes the share in percent, the others their stars.
	int value = raid.isTeam ? Museum::Instance->museumTeamInfo.rewardPercent : raid.totalStar;
	TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", what, AsText(value));
}

Records<PropInfo> RaidSettlement::GoodsOf(const MuseumCombatProcess &raid, const Json &answer) {
	// No goods at all if there is an assessment neither for these stars nor for none.
	if (!MuseumRecord::Assessment(raid.totalStar) && !MuseumRecord::Assessment(0)) return {};
	Records<PropInfo> goods = MuseumRecord::FixedGoods(raid.totalStar);
	Plunder plunder;
	for (auto &[machine, minutes] : answer["plunderInfo"].Members()) plunder[machine] = minutes.Int();
	Machines::Combine(goods, Machines::GoodsOf(plunder));
	// The order matters: fixed goods and plunder are multiplied together, while what a revenge
	// regains is added afterwards in full. With 100 fixed, 50 plundered, a multiple of 2 and 20
	// regained that makes 320, not 340. Without a multiple in the answer it is 1.
	Machines::Scale(goods, answer["rewardMultiple"].Double(1));
	if (raid.teamRecord) Machines::Scale(goods, Machines::Share(raid.teamRecord->rewardPercent));
	if (answer.Has("revengePara") && raid.revengeRecord)
		Machines::Combine(goods,
		                  MuseumRecord::Record::Regained(raid.revengeRecord->plunderInfo, answer["revengePara"].Int()));
	return goods;
}

void RaidSettlement::IntrusionAnswered(const std::shared_ptr<MuseumCombatProcess> &raid, const Json &answer) {
	int points = answer["intrusionIntegral"].Int();
	// Has to precede GoodsOf, which takes the partner's share from teamRecord. A record that fails
	// to read is not kept.
	if (raid->isTeam && answer["teamRecord"].IsObject()) {
		auto record = std::make_shared<MuseumRecord::TeamRecord>();
		if (record->Init(answer["teamRecord"])) raid->teamRecord = record;
	}
	Records<PropInfo> goods = GoodsOf(*raid, answer);
	// Booked here and not in Tell, so the goods do not depend on the player seeing the result.
	for (auto &prop : goods) DropModule::AddDropProp(prop->Type, prop->ID, prop->Num, DropPropWay::其他);
	bool isRevenge = raid->attackType == AttackType::Revenge;
	// Goods decide about success, not the stars by themselves; only a successful revenge is
	// entered as taken.
	raid->result = goods.empty() ? Failure : Success;
	if (!goods.empty() && isRevenge && raid->revengeRecord)
		Museum::Instance->revengeList.push_back(raid->revengeRecord->time);
	auto bounty = Bounties::GiveBounty(raid->isTeam ? Bounties::BountyOrderDropType::博物馆合作
	                                                : Bounties::BountyOrderDropType::博物馆掠夺,
	                                   raid->totalStar);
	// Copies the raid, now that result is set. The raid itself holds this function, so a shared
	// pointer to it in here would keep both alive for as long as tell is set.
	Tell(raid, [=, over = *raid] {
		// A gain gets its plus sign here and a loss brings its own minus: 5 reads "+5", -3 reads
		// "-3". Zero is not mentioned.
		if (points) Toast(Format(Word(Points), (points > 0 ? "+" : "") + AsText(points)));
		if (goods.empty()) Toast(isRevenge ? RevengeFailed : Words::AttackFailed);
		if (auto panel = Open<MuseumIntrusionSettlePanel>())
			panel->Init(over, goods, points, [bounty] { Bounties::ShowBounty(bounty); });
	});
}

void RaidSettlement::StealAnswered(const std::shared_ptr<MuseumCombatProcess> &raid, const Json &answer) {
	// Here the return code in the answer decides about success, not goods or stars.
	bool isBack = raid->attackType == AttackType::Recapture, isDone = answer["__returnCode__"].AsText() == "10000";
	raid->result = isDone ? Success : Failure;
	Records<PropInfo> bounty;
	// Goes by the stars alone, whether or not the exhibit was won; a recapture brings no bounty.
	if (!isBack) bounty = Bounties::GiveBounty(Bounties::BountyOrderDropType::博物馆盗窃, raid->totalStar);
	int points = isDone ? answer["intrusionIntegral"].Int() : 0;
	Tell(raid, [=, over = *raid] {
		Toast(isBack ? isDone ? TakenBack : NotTakenBack : isDone ? Borrowed : NotBorrowed);
		// An open showroom is set up again, so that it shows where the exhibit is now.
		if (MuseumShowroomPanel::Me) MuseumShowroomPanel::Me->Init();
		if (auto panel = Open<MuseumIntrusionSettlePanel>())
			panel->Init(over, {}, points, [bounty] { Bounties::ShowBounty(bounty); });
	});
}

}
