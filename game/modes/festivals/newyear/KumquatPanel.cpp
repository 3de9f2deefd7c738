/*
 * Shows the tree with all that it has borne, and lets the player raise or reset it. InitTree
 * redraws picture, level, experience and cost, InitRewards the list of fruit and the price of a
 * reset, both from the tree in SpringFestivalData. Created calls only InitTree and leaves the
 * rewards to FirstFrame. Both run again after manure, after a reset and when Uncovered::screens
 * fires.
 */
#include "game/modes/festivals/newyear/KumquatPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/costs/CostLine.h"
#include "game/items/currency/DiamondCount.h"
#include "game/modes/festivals/FestivalModule.h"
#include "game/modes/festivals/SpringFestivalData.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"

#include <algorithm>

using SpringFestival::KumquatData;
using SpringFestival::KumquatPanel;
using SpringFestival::SpringFestivalData;
COMPONENT_NAME(KumquatPanel)
SCREEN(KumquatPanel, .taps = Screen::Guided)

namespace {

enum { Experience = 1402, Raise = 1407, NothingToReset = 3034, NothingPicked, AboutTree = 3041, AllOfItGoes = 9002 };
constexpr int ResetPrice = 200, Manure = 10241;

KumquatData &Tree() { return SpringFestivalData::Instance->kumquatData; }

} // namespace

void KumquatPanel::Created() {
	SetText("Time", Word(Words::UntilJune));
	SetText("Cultivate/Text", Word(Raise));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Help", [] {
		if (auto help = Open<LongHintPanel>()) help->Init(Word(Words::Note), Word(AboutTree));
	});
	OnClick("Cultivate", [this] {
		if (Tree().AddExp()) InitTree(), InitRewards();
	});
	OnClick("Reset", [this] { OnClickResetKumquat(); });
	UpdateChains::dateChanged->Add(*this, [this] {
		if (!SpringFestivalData::IsOpen()) FestivalModule::CloseOver(node);
	});
	InitTree();
	Uncovered::screens->Add(*this, [this] { InitTree(), InitRewards(); });
}

void KumquatPanel::InitTree() {
	// Each picture lasts ten levels: level 9 shows kumquat_1 and level 10 kumquat_2. The cap keeps
	// a tree at MaxLv on the picture of the level before.
	int stage = std::min(Tree().Lv, KumquatData::MaxLv - 1) / 10 + 1;
	Find<Image>("Tree")->sprite = LoadSprite::GetCommen(Format("kumquat_{0}", stage));
	SetText("Level", Word(Words::LevelIs) + AsText(Tree().Lv));
	SetText("Exp", Format("{0}{1}/{2}", Word(Experience), Tree().Exp, Tree().NeedExp()));
	Find<Image>("Bar/Image")->fill.amount = float(Tree().Exp) / float(Tree().NeedExp());
	Find<CostLine>("Manure")->Show({PropType::Material, Manure, 1});
	ShowAsReady(At("Reset"), Tree().Lv > 0);
}

void KumquatPanel::InitRewards() {
	std::string list;
	for (int drop : Tree().DropRecords) list += KumquatData::DropName(drop) + "\n";
	SetText("None", list.empty() ? Word(NothingPicked) : "");
	SetText("Rewards/Viewport/Content/Text", std::move(list));
	Scene::Arrange();
	Find<Scroll>("Rewards")->SetPosition({0, 0}); // the latest stands last
	SetText("Reset/Text",
	        Format("{0} ({1})", Word(Words::Reset), DiamondCount::OutOf(ResetPrice) + Word(Words::DiamondsUnit)));
}

void KumquatPanel::OnClickResetKumquat() {
	// Experience alone does not count: a tree at level 0 with 450 of 500 has nothing to reset.
	// InitTree marks the button by the same rule.
	if (Tree().Lv < 1) return Toast(NothingToReset);
	if (!Purchase::CheckDiamonds(ResetPrice)) return;
	auto question = Open<SmallHintPanel>();
	if (!question) return;
	// The panel may be closed before the answer or the payment comes. The tree does not belong to
	// it, so the reset still takes place and only the redrawing is left out.
	question->Init(Word(Words::Note), Format(Word(AllOfItGoes), ResetPrice), [self = Ref(this)] {
		if (!SpringFestivalData::IsOpen()) return Toast(FestivalModule::IsOver); // it is cleared away meanwhile
		if (Tree().Lv < 1) return Toast(NothingToReset);                         // or another year's tree has begun
		auto reset = [self] {
			Tree().Reset();
			if (self) self->InitTree(), self->InitRewards();
		};
		// The two checks above hold for the moment of the answer; this passes them on in a form
		// that can be asked again later in the payment.
		auto isGone = [] { return !SpringFestivalData::IsOpen() || Tree().Lv < 1; };
		Purchase::PayDiamonds(ResetPrice, "重置金桔树", reset, isGone);
	});
}
