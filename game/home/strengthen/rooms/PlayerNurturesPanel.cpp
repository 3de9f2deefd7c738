/*
 * Joins two views: the strengthening of the hero on the right, which the base draws, and one skill
 * card at a time on the left. CardIndex is the state that the left side depends on; Card turns it
 * into a row, and Turn moves it. Learning a card redraws both sides, turning redraws only the left
 * one.
 */
#include "game/home/strengthen/rooms/PlayerNurturesPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/rules/SkillCards.h"
#include "game/home/strengthen/CardStudy.h"
#include "game/items/costs/CostLine.h"
#include "game/shop/delivery/RightOffer.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/skill_card_def.h"

#include <algorithm>

COMPONENT_NAME(PlayerNurturesPanel)

namespace {

enum { Condition = 740, RaisePotential = 742, FirstHint = 750, ConditionNotMet = 760, NotInLineUps = 17880 };

} // namespace

StrengthenRoom::Manner PlayerNurturesPanel::Ways() const { return {Words::Strengthening, FirstHint, "钻石强化角色"}; }

void PlayerNurturesPanel::Created() {
	// The base fills and wires the right side but draws nothing yet, hence the Redraw at the end.
	StrengthenRoom::Created();
	SetText("Left/CardInfo/Condiction/Name", Word(Condition));
	SetText("Left/CardInfo/TraitRaise/Text", Word(RaisePotential));
	OnClick("Left/LeftBtn", [this] { Turn(-1); });
	OnClick("Left/RightBtn", [this] { Turn(1); });
	OnClick("Left/CardInfo/UnLock", &PlayerNurturesPanel::OnClickUnLockSkill);
	OnClick("Left/CardInfo/TraitRaise", &PlayerNurturesPanel::OnClickTraitRaiseBtn);
	Redraw();
}

void PlayerNurturesPanel::Redraw() {
	InitRight();
	InitLeft();
}

const CSV::skill_card_def *PlayerNurturesPanel::Card() const {
	std::vector<int> cards = CardStudy::OfRole();
	// The list is asked for anew at each call, so the index is checked against its present length.
	// No card gives null, which the callers must handle.
	return CardIndex < int(cards.size()) ? CSV::skill_card_def::Get(cards[CardIndex]) : nullptr;
}

void PlayerNurturesPanel::Turn(int by) {
	// With three cards the index stays within 0 to 2. With none the inner bound is -1, and the
	// outer max brings it back to 0.
	CardIndex = std::max(0, std::min(CardIndex + by, int(CardStudy::OfRole().size()) - 1));
	InitLeft();
}

void PlayerNurturesPanel::InitLeft() {
	auto *card = Card();
	// The arrows and the card's frame are set before the return, so a role without cards shows
	// neither.
	At("Left/CardInfo")->Show(card);
	At("Left/LeftBtn")->Show(CardIndex > 0);
	At("Left/RightBtn")->Show(CardIndex + 1 < int(CardStudy::OfRole().size()));
	if (!card) return;
	Find<Image>("Left/CardInfo/Icon/Image")->sprite = LoadSprite::GetSkillCard(card->res_id());
	SetText("Left/CardInfo/Icon/Name", Format("{0}/{1}", CardIndex + 1, int(CardStudy::OfRole().size())));
	SetText("Left/CardInfo/Info/Name", DescFormat::GetDesc(card->name()));
	SetText("Left/CardInfo/Info/Desc", SkillCards::Description(*card) + "\n" + Word(NotInLineUps));
	SetText("Left/CardInfo/UnLock/Text", Word(CardStudy::IsLearnt(*card) ? Words::IsUnlocked : Words::Unlock));
	// Missing materials do not count here: the button looks ready as soon as the condition is met,
	// and the click tells what is lacking.
	ShowAsReady(At("Left/CardInfo/UnLock"), !CardStudy::IsLearnt(*card) && CardStudy::IsWithinReach(*card));
	SetText("Left/CardInfo/Condiction/Desc",
	        DescFormat::GetDesc(card->study_condition_desc()) +
	            (CardStudy::IsWithinReach(*card) ? Word(Words::IsMet) : InRed(Word(Words::IsNotMet))));
	// A learnt card asks for nothing, so it gets an empty list.
	Find<CostList>("Left/CardInfo/Material")->Show(CardStudy::IsLearnt(*card) ? Costs() : CardStudy::StudyCosts(*card));
}

void PlayerNurturesPanel::OnClickUnLockSkill() {
	auto *card = Card();
	if (!card) return;
	if (CardStudy::IsLearnt(*card)) return Toast(Words::IsUnlocked);
	if (!CardStudy::IsWithinReach(*card)) Toast(ConditionNotMet);
	if (!CardStudy::StudyCosts(*card).AreMet()) Toast(Costs::NotEnough);
	// Learn has the last word: when it refuses, nothing is announced or redrawn.
	if (!CardStudy::Learn(*card)) return;
	Toast(Words::Unlocked);
	Redraw();
}

void PlayerNurturesPanel::OnClickTraitRaiseBtn() {
	if (auto *card = Card()) Find<RightOffer>("TraitRaiseUI")->Offer(RaisePotential, card->mall_function_id());
}
