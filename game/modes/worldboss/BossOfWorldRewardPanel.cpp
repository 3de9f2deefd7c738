/*
 * Shows the points and items of a finished fight, and leaves the fight together with itself.
 */
#include "game/modes/worldboss/BossOfWorldRewardPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/boxes/BoxDropModule.h"
#include "game/items/rewards/RewardList.h"

COMPONENT_NAME(BossOfWorldRewardPanel)

void BossOfWorldRewardPanel::Created() {
	for (const char *button : {"Ret", "Button"})
		OnClick(button, [this] {
			LoadPanel::ClosePanel(node);
			// Closed by name, as this panel holds no reference to the fight.
			LoadPanel::ClosePanel("BossOfWorldFightPanel");
		});
}

void BossOfWorldRewardPanel::Init(int points, const Records<PropInfo> &items) {
	enum : int { FightIsOver = 2598, ThisFight = 1327 };
	SetText("Title", Word(FightIsOver));
	SetText("Desc", Word(ThisFight) + AsText(points));
	SetText("Material/Title", Word(Words::Reward));
	SetText("Button/Text", Word(Words::Confirm));
	Find<RewardList>("Material/List")->Show(items);
	// Each call of Init reports one boss fight to the box drops, so it must run once per fight.
	BoxDropModule::EventHappen(GameEventType::首领挑战);
}
