/*
 * Sends the player to the store page and thanks him half a second later, without learning whether
 * he has rated. The button starts the wait; its end, or an earlier tap on Ret, opens the second
 * panel, which hands out the present while it is being created.
 */
#include "game/login/rating/EvaluatePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/login/rating/JumpAppStoreWebModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/world/ExplorationSchedule.h"

COMPONENT_NAME(EvaluatePanel)
COMPONENT_NAME(EvaluateRewardPanel)

namespace {

enum { Thanks = 694, Signature = 695, RatedAlready = 696 };
constexpr int RevivingDraught = 10081, Draughts = 5;

/// What the player is told of it.
std::string GivePresent() {
	// The flag is read and set in one step, so a second thanks in the same game brings only a text
	// and no goods.
	if (std::exchange(PlayerData::Me->explorationSchedule->IsGetEvaluateReward, true)) return Word(RatedAlready);
	DropModule::AddDropProp(PropType::Material, RevivingDraught, Draughts, DropPropWay::其他);
	return Format(Word(Words::YouGet),
	              Format("{0}*{1}", PropModule::GetPropName(PropType::Material, RevivingDraught), Draughts));
}

void ThankForRating() {
	Open<EvaluateRewardPanel>();
	FileSaveData::Me->GSystem.IsHaveEvaluate = true;
}

} // namespace

void EvaluatePanel::Created() {
	OnClick("Ret", [this] {
		if (thanking.Running()) ThankForRating(); // whoever is quicker has his present, too
		LoadPanel::ClosePanel(node);
	});
	OnClick("Button", [this] {
		JumpAppStoreWebModule::JumpAppStoreOrWeb();
		// Further taps open the store again but start no second wait while one is running.
		if (!thanking.Running()) thanking = Run(WaitShowReward());
	});
}

Task EvaluatePanel::WaitShowReward() {
	co_await Seconds(0.5);
	ThankForRating();
}

void EvaluateRewardPanel::Created() {
	SetText("Desc", GivePresent() + "\n\n" + Word(Thanks) + "\n" + Word(Signature));
	for (const char *button : {"Button", "Ret"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
}
