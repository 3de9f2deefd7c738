/*
 * Shows how long the borrowed exhibits have been earning, what that time is worth, and pays it on
 * request. Minutes are turned into whole payments, and payments into goods, by the same two
 * helpers for display and for the payout. The display is checked each frame, but its lists are
 * rebuilt only when the number of payments changes. The payout relies on the minutes in the
 * service's answer.
 */
#include "game/modes/museum/raids/traces/MuseumSpoilsRewardPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropInfo.h"
#include "game/items/rewards/RewardList.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/museum/Museum.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/SmallHintPanel.h"

#include <algorithm>

namespace Museum {

COMPONENT_NAME(MuseumSpoilsRewardPanel)
SCREEN(MuseumSpoilsRewardPanel, .taps = Screen::Guided)

enum : int { Collect = 3404, Title = 3521, Rules = 3522 };

static const MuseumConfig &Config() { return Museum::Instance->museumConfig; }

/// How often the goods are paid for so many minutes.
static int Payments(int minutes) {
	// Only full intervals count: with an interval of 30, 95 minutes give 3 payments. An interval
	// of 0 gives none instead of a division by zero.
	return Config().spoilsRewardInterval > 0 ? minutes / Config().spoilsRewardInterval : 0;
}

static Records<PropInfo> GoodsFor(int payments) {
	Records<PropInfo> goods;
	MuseumResourceMachine::Combine(goods, Config().spoilsReward);
	// Multiplied in 64 bits, so that a large amount times many payments does not overflow before
	// NumFormat::Count takes it.
	for (auto &prop : goods) prop->Num = NumFormat::Count(int64_t(prop->Num) * payments);
	std::erase_if(goods, [](auto &prop) { return prop->Num < 1; });
	return goods;
}

static std::string HowItWorks() {
	return Format(Word(Rules), Config().spoilsRewardInterval, Config().maxSpoilsRewardTime);
}

void MuseumSpoilsRewardPanel::Created() {
	SetText("Title", Word(Title));
	SetText("Each", Word(Words::EachTime) + Word(Words::Colon));
	SetText("Accelerated/Text", Word(Collect));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Accelerated", [this] { OnCliseAccelerated(); });
	OnClick("Help", [this] { OnClickHelp(); });
	Find<RewardList>("EachReward")->Show(GoodsFor(1));
	UpdateCount();
}

void MuseumSpoilsRewardPanel::UpdateCount() {
	int minutes = Museum::Instance->museumSpoilsInfo.outputTime, most = Config().maxSpoilsRewardTime;
	// The bar stops at full even if the minutes exceed the maximum, and stays empty when no
	// maximum is set.
	Find<Image>("Schedule/Image")->fill.amount = most > 0 ? std::min(1.0f, float(minutes) / float(most)) : 0;
	SetText("Schedule/Time", Format("{0}/{1}", minutes, most));
	// Stores the new count and compares it with the old one. With an interval of 30, going from 59
	// to 60 minutes changes it from 1 to 2 and refills the list. The initial -1 differs from every
	// count, so the first call fills it even for 0.
	if (std::exchange(shown, Payments(minutes)) == Payments(minutes)) return;
	Find<RewardList>("Reward")->Show(GoodsFor(shown));
	SetText("Null", shown > 0 ? "" : HowItWorks());
	At("Accelerated")->Show(shown > 0);
}

void MuseumSpoilsRewardPanel::OnCliseAccelerated() {
	if (Payments(Museum::Instance->museumSpoilsInfo.outputTime) < 1) return;
	// The callback holds nothing of the panel, so the goods arrive even if it has been closed.
	Museum::ReceiveMuseumSpoilsReward([](const Json &answer) {
		Records<PropInfo> goods = GoodsFor(Payments(answer["outputTime"].Int()));
		if (goods.empty()) return;
		for (auto &prop : goods) DropModule::AddDropProp(prop->Type, prop->ID, prop->Num, DropPropWay::其他);
		// The goods are already given at this point; the reward panel only shows them.
		if (auto panel = Open<ShowRewardPanel>()) panel->Init(Word(Words::LookWhatYouGot), goods, 0, "", {});
	});
}

void MuseumSpoilsRewardPanel::OnClickHelp() {
	if (auto hint = Open<SmallHintPanel>()) hint->Init_2(Word(Words::Note), HowItWorks(), Word(Words::OK), "", {});
}

}
