#include "game/modes/islands/fight/IslandsPlunderSettlePanel.h"

#include "game/app/RandomUtil.h"
#include "game/config/GamePara.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/islands/IslandYield.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/ui/Toast.h"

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
	if (fought.IsWon())
		ShowWin(name, harvest);
	else
		ShowLoss(name, LinksOfChallenges);
	isTold = !answer->IsNull();
	if (isForQueue) TellQueue();
}

void IslandsPlunderSettlePanel::TellQueue() {
	enum : int { IsNotQueued = 2946, IsQueued = 2965, IsAwaited = 9502 };
	bool isIn = NetServices::CodeOf(*answer) == NetServices::Codes::Done;
	int verdict = !isTold ? IsAwaited : isIn ? IsQueued : IsNotQueued;
	Ref<Text> words = Find<Text>(fought.IsWon() ? "Win/Center/T1" : "Fail/Center/T1");
	words->text = Word(verdict);
	if (isIn) words->color = Find<Text>("Win/Center/T1")->color;
	if (isTold) Toast(verdict);
}

void IslandsPlunderSettlePanel::OnClose() {
	enum Paras : int { AfterWin = 58, AfterLoss };
	constexpr int Groups = 3;
	SettlePanel::OnClose();
	DailyBuff::DailyBuffModule::PushDailyBuff(fought.IsWon() ? DailyBuff::PushUIEnum::群岛抢夺胜利
	                                                         : DailyBuff::PushUIEnum::群岛抢夺失败);
	IslandAssassin::IslandAssassin::ShowBounty(std::exchange(IslandsPlunder::Instance->bounty, {}));
	if (RandomUtil::Range(0, 10000) < GamePara(fought.IsWon() ? AfterWin : AfterLoss))
		NoviceBenefit::OfferWhenFree([] { NoviceBenefit::PushMultipleGift(RandomUtil::Range(1, Groups + 1), {}); });
}

} // namespace IslandsPlunder
