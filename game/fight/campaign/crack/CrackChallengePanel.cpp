/*
 * Draws the entrance of the crack in two views: the chosen level with its rewards, and a list from
 * which another is chosen. The panel has no state of its own. CrackModule supplies the texts, the
 * drop and the tries, and a click in the list writes the chosen level straight into the saved
 * record, from which both views are drawn again. Opening the panel and a change of date both go
 * through Enter, which puts the record in order before anything is shown.
 */
#include "game/fight/campaign/crack/CrackChallengePanel.h"

#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/campaign/crack/CrackChallenge.h"
#include "game/fight/campaign/crack/CrackModule.h"
#include "game/fight/campaign/crack/CrackSquarePanel.h"
#include "game/items/rewards/DropPreview.h"
#include "game/items/rewards/RewardList.h"
#include "game/save/Records.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/crack_def.h"

#include <functional>

COMPONENT_NAME(CrackChallengePanel)
SCREEN(CrackChallengePanel, .taps = Screen::Pausing, .hidesHealth = true)

namespace {

enum : int { FirstWinGives = 2642, LaterWinsGive = 2643 };

} // namespace

void CrackChallengePanel::Created() {
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Content/Right/Challenge", [this] { OnClickChallenge(); });
	OnClick("Content/Right/SwitchLevel", [this] { ShowLevels(); });
	OnClick("SwitchPanel/True", [this] { ShowLevel(); });
	// Enter ends in ShowLevel, which hides the list. Whether the list was open is therefore read
	// first, so that a player who is choosing at midnight gets it back.
	UpdateChains::dateChanged->Add(*this, [this] {
		bool isChoosing = At("SwitchPanel")->Shown();
		Enter();
		if (isChoosing) ShowLevels();
	});
}

void CrackChallengePanel::Enter() {
	// Has to come before the texts: it may refill the try and lower the chosen level, and the
	// lines below read both.
	CrackModule::Enter();
	SetText("Content/Times", CrackModule::TriesText());
	ShowLevel();
}

void CrackChallengePanel::FirstFrame() {
	Enter();
	TalkingDataMoudle::GameEventMonitorNullPara("塔楼-进入塔楼界面");
}

void CrackChallengePanel::ShowLevel() {
	At("SwitchPanel")->Show(false);
	SetText("Content/Right/LevelName", CrackModule::LevelName());
	// The title and the drop below both depend on IsCleared, so they change together once the
	// level has been won.
	SetText("Content/Right/Title", Word(CrackModule::IsCleared() ? LaterWinsGive : FirstWinGives));
	Find<RewardList>("Content/Right/Rewards")->Show(DropPreview(CrackModule::DropID()));
}

void CrackChallengePanel::ShowLevels() {
	const CrackChallenge &crack = CrackModule::Record();
	NodeRef list = At("SwitchPanel/Scroll View/Viewport/Content");
	At("SwitchPanel")->Show(true);
	// ShowLevels runs again after a choice, so without this the rows would pile up.
	DeleteNoUsePanel::DeleteChild(list, "");
	for (const auto &level : CSV::crack_def::ms_table) {
		// With maxUnlockLvel at 103, the rows 101 to 103 can be chosen and 104 is locked.
		bool isLocked = level.id() > crack.maxUnlockLvel;
		NodeRef item = PanelUtil::CloneObj(At("SwitchPanel/Item"), list);
		item->name = AsText(level.id());
		item->Find<Text>("Name")->text = DescFormat::GetDesc(level.name());
		item->Get<Image>()->sprite =
		    LoadSprite::GetCommen(level.id() == crack.currentLevel ? "InvasionLvBG_2" : "InvasionLvBG_1");
		item->At("Lock")->Show(isLocked);
		item->Get<Button>()->click.Add([this, isLocked, id = level.id()] {
			constexpr int OneBeforeFirst = 13440; // a text
			if (isLocked) return Toast(OneBeforeFirst);
			// The choice counts at once. The button "SwitchPanel/True" only returns to the level
			// view, it does not confirm anything.
			CrackModule::Record().currentLevel = id;
			ShowLevels();
		});
	}
}

void CrackChallengePanel::OnClickChallenge() {
	// Tries are not checked here; the line-up opens without one and refuses when the fight is to
	// start.
	if (auto lineUp = Open<CrackSquarePanel>()) lineUp->Init(CrackModule::Record().currentLevel);
}
