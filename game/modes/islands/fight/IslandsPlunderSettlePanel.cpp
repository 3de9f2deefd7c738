/*
 * Shows how an island fight ended and redraws when the service's answer comes in. Init takes the
 * island from the shared currentFightIsland and keeps the answer, which may still be null. Until
 * an answer has been drawn, IslandsPlunder::changed leads back to Refresh. TellVerdict then puts
 * its own words over the result for queue fights and for victories not yet confirmed.
 */
#include "game/modes/islands/fight/IslandsPlunderSettlePanel.h"

#include "game/app/RandomUtil.h"
#include "game/app/media/ColorUtil.h"
#include "game/config/GamePara.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/islands/IslandYield.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/ui/Toast.h"

#include <algorithm>

namespace IslandsPlunder {

COMPONENT_NAME(IslandsPlunderSettlePanel)

void IslandsPlunderSettlePanel::Created() {
	SettlePanel::Created();
	IslandsPlunder::changed->Add(*this, [this] {
		if (island && !isTold) Refresh();
	});
}

void IslandsPlunderSettlePanel::Init(int result, std::shared_ptr<NewFightData> fightData, Shared<Json> kept,
                                     ChallengeType type) {
	// Taking the island also empties the shared pointer, so it cannot turn up again after a later
	// fight.
	island = std::exchange(IslandsPlunder::Instance->currentFightIsland, nullptr);
	answer = std::move(kept);
	challengeType = type;
	fought = {result, 0, std::move(fightData), NewFightType::群岛掠夺};
	Refresh();
}

void IslandsPlunderSettlePanel::Refresh() {
	bool isForQueue = IsForQueue(challengeType); // then the island is still another's
	std::string name = island && !isForQueue ? island->Name() : "";
	Records<PropInfo> harvest;
	if (island && fought.IsWon()) harvest = IslandYield::Goods(island->id, (*answer)["harvest"].Int());
	mayBringMore = answer->IsNull() && island && island->isAwaited && !isForQueue;
	if (fought.IsWon())
		ShowWin(name, harvest);
	else
		ShowLoss(name, LinksOfChallenges);
	// Must be set before TellVerdict, which reads it to choose between the answer and the player's
	// own lists. It also ends the redrawing on later changes.
	isTold = !answer->IsNull();
	if (isForQueue || (fought.IsWon() && !isTold)) TellVerdict();
}

void IslandsPlunderSettlePanel::TellVerdict() {
	enum : int { IsNotQueued = 2946, IsQueued = 2965, IsAwaited = 9502, DoesNotCount = 19160 };
	bool isForQueue = IsForQueue(challengeType), isAwaited = !isTold && island && island->isAwaited;
	const UserIslandInfo &own = IslandsPlunder::Instance->userIslandInfo;
	// The service may have heard of it although its answer was lost.
	bool hasIt = isTold       ? NetServices::CodeOf(*answer) == NetServices::Codes::Done
	             : !island    ? false
	             : isForQueue ? own.WaitsFor(island->id)
	                          : std::ranges::count(own.occupyed, island->id) > 0;
	if (hasIt && !isForQueue) return;
	// Without an answer, a queue fight gives 9502 while the island is awaited; once it is not,
	// 2965 if he is in the queue and 2946 if not. An unconfirmed victory in an attack gives 9502
	// or 19160.
	int verdict = hasIt ? IsQueued : isAwaited ? IsAwaited : isForQueue ? IsNotQueued : DoesNotCount;
	Ref<Text> words = Find<Text>(fought.IsWon() ? "Win/Center/T1" : "Fail/Center/T1");
	words->text = hasIt || isAwaited ? Word(verdict) : InRed(Word(verdict));
	// A lost fight can still earn a place, so the text on the losing side then takes the winning
	// side's colour.
	if (hasIt) words->color = Find<Text>("Win/Center/T1")->color;
	if (isTold) Toast(verdict);
}

void IslandsPlunderSettlePanel::OnClose() {
	enum Paras : int { AfterWin = 58, AfterLoss };
	constexpr int Groups = 3;
	SettlePanel::OnClose();
	DailyBuff::DailyBuffModule::PushDailyBuff(fought.IsWon() ? DailyBuff::PushUIEnum::群岛抢夺胜利
	                                                         : DailyBuff::PushUIEnum::群岛抢夺失败);
	IslandAssassin::IslandAssassin::ShowBounty(std::exchange(IslandsPlunder::Instance->bounty, {}));
	// The parameter counts in ten-thousandths: 2500 would make the offer after about one fight in
	// four.
	if (RandomUtil::Range(0, 10000) < GamePara(fought.IsWon() ? AfterWin : AfterLoss))
		NoviceBenefit::OfferWhenFree([] { NoviceBenefit::PushMultipleGift(RandomUtil::Range(1, Groups + 1), {}); });
}

} // namespace IslandsPlunder
