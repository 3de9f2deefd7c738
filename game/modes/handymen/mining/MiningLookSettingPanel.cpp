/*
 * Lets the player choose how many items of oil to spend on a survey and shows how long it takes.
 * The time follows the counter, while the owned amount and the look of the button are handed to
 * Uncovered to be renewed. The choice goes to Drilling::StartSurvey.
 */
#include "game/modes/handymen/mining/MiningLookSettingPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/Countdown.h"
#include "game/items/BackpackModule.h"
#include "game/modes/handymen/mining/Drilling.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"

#include <algorithm>

COMPONENT_NAME(MiningLookSettingPanel)
SCREEN(MiningLookSettingPanel, .taps = Screen::Guided)

static int Owned() { return BackpackModule::GetPropNum(Drilling::OilItem()); }

void MiningLookSettingPanel::Created() {
	enum : int { Takes = 1992, YouHave = 2078 };
	for (const char *button : {"Ret", "False"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
	OnClick("True", [this] {
		// An empty answer means that the survey has started; otherwise the reason is shown and the
		// panel stays open.
		if (auto refused = Drilling::StartSurvey(Find<CountControl>("Count")->Count()); !refused.empty())
			return Toast(refused);
		LoadPanel::ClosePanel(node);
	});
	Uncovered::Keep(Find<Text>("Owned"), [] { return Word(YouHave) + AsText(Owned()); });
	auto count = Find<CountControl>("Count");
	auto showTime = [this](int cans) { // the armour can't drill meanwhile
		SetText("Time", Word(Takes) + Duration(WholeMinutes(Drilling::SurveyTime(cans))));
	};
	showTime(1);
	count->changed.Add(showTime);
	auto showReady = [this] { ShowAsReady(At("True"), Owned() > 0); };
	showReady();
	Uncovered::screens->Add(*this, showReady); // he may have got some meanwhile
	// At least 1, so that without oil the range does not end below its start.
	count->SetRange(1, [] { return std::max(Owned(), 1); });
	count->Set(1);
}
