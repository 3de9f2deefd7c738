/*
 * Draws the strengthening of whatever Subject returns and takes its steps. Each redraw and each
 * click asks for the subject again and keeps none, so the rooms differ only in what they return
 * from Ways and Subject. A plain step is taken at once; a diamond step passes through a question
 * and a payment, and is taken in the payment's callback. Every outcome is told by Tell, and the
 * room is then redrawn.
 */
#include "game/home/strengthen/rooms/StrengthenRoom.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/home/AttributeNames.h"
#include "game/home/strengthen/Fodder.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/items/costs/CostLine.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"

#include <cmath>

using Step = Strengthening::Step;
using Outcome = Strengthening::Outcome;

namespace {

enum {
	MaterialsMissing = 589,
	LevelNow = 744,
	NextLevel = 745,
	Reached = 746,
	Reachable = 747,
	LevelMaterials = 748,
	Strengthen = 749,
	AtTop = 753,
	GradeNow = 754,
	GradeMaterials = 755,
	LevelCap = 757,
	NextGrade = 759,
	Advanced = 769,
	UseDiamonds = 2732,
	DiamondsForTheRest = 11520,
	PutInFirst = 13560
};
/// Whether the player has all that is asked for, and only has not put in the pieces or pets yet.
bool WaitsToBeFed(const Strengthening &subject) {
	// The order matters, as Fodder() is dereferenced only once IsHungry holds. With 5 asked for
	// and 2 fed, at least 3 candidates must be left.
	return subject.IsHungry() && subject.StepCosts().AreMet() &&
	       int(Fodder::For(subject).size()) >= subject.Fodder()->count - subject.Fed();
}

// For a step that lacks something, the subject is looked at again to choose between asking for
// fodder and naming missing materials.
void Tell(const Strengthening &subject, Outcome outcome) {
	switch (outcome) {
	case Outcome::Strengthened: return Toast(Words::Strengthened);
	case Outcome::Advanced: return Toast(Advanced);
	case Outcome::Lacking: return Toast(WaitsToBeFed(subject) ? PutInFirst : Costs::NotEnough);
	case Outcome::AtTop: return Toast(AtTop);
	}
}

std::string OutOf(int word, int number, int most) { return Format(Word(word), Format("{0}/{1}", number, most)); }

} // namespace

void StrengthenRoom::Created() {
	int hint = Ways().firstHint;
	SetText("Title", Word(Ways().title));
	// The three hints are consecutive texts: a firstHint of 750 shows 750, 751 and 752.
	SetText("Right/Hint", Join({Word(hint), Word(hint + 1), Word(hint + 2)}, "\n"));
	SetText("Right/Diamond/Text", Word(UseDiamonds));
	OnClick("Right/Uplifted", &StrengthenRoom::OnClickUpliftedBtn);
	OnClick("Right/Diamond", &StrengthenRoom::OnClickDiamond);
	OnClick("Ret", [this] { OnClickRetBtn(); });
	// This runs whenever the room is uncovered, not on creation, so a derived Created has to do
	// the first drawing itself.
	Uncovered::screens->Add(*this, [this] { Redraw(); }); // a right can raise the caps
}

void StrengthenRoom::OnClickRetBtn() { LoadPanel::ClosePanel(node); }

// The view

std::string StrengthenRoom::BonusLine(const Strengthening &subject, int entry, float bonus) {
	constexpr int DoubleHit = 17, StrikeBack = 20, CriticalHit = 23; // out of 10000
	int id = subject.Attributes()[entry];
	// The same ids on anything but a pet are shown as plain numbers.
	bool isChance = subject.Kind() == StrengthenKind::Pet && (id == DoubleHit || id == StrikeBack || id == CriticalHit);
	// A level of gloves adds a fraction, and that counts.
	return AttributeName(id) + "+" +
	       (isChance ? AsText(float(Truncate(bonus)) / 100) + "%" : AsText(std::round(bonus * 100) / 100));
}

void StrengthenRoom::InitRight() {
	auto subject = Subject();
	At("Right")->Show(subject.has_value());
	if (!subject) return;
	// Repair comes before both views, so that they read what it leaves behind.
	subject->Repair();
	ShowSides(*subject);
	ShowMaterials(*subject);
}

void StrengthenRoom::ShowSides(const Strengthening &subject) {
	std::vector<std::string> now, next;
	for (int i = 0; i < subject.Attributes().size(); i++) {
		now.push_back(BonusLine(subject, i, subject.Bonus(i)));
		next.push_back(BonusLine(subject, i, subject.NextBonus(i)));
	}
	SetText("Right/Now/Scroll View/Viewport/Content/Text", Join(now, "\n"));
	SetText("Right/Next/Scroll View/Viewport/Content/Text", Join(next, "\n"));

	int level = subject.Level(), grade = subject.Grade(), top = subject.TopOf(grade);
	bool isAdvance = subject.NextStep() == Step::Advance;
	// Level limits are shown for an advance only; on other steps both fields are emptied, which
	// also clears what an earlier drawing left there.
	auto cap = [=](int most) { return isAdvance ? Word(LevelCap) + Word(Words::Colon) + AsText(most) : ""; };
	SetText("Right/Now/Text", isAdvance ? OutOf(GradeNow, grade, subject.GradeCap()) : OutOf(LevelNow, level, top));
	// Without the min, a subject at level 20 of 20 with no step left would announce 21/20.
	SetText("Right/Next/Text", isAdvance ? OutOf(NextGrade, grade + 1, subject.GradeCap())
	                                     : OutOf(NextLevel, std::min(level + 1, top), top));
	SetText("Right/Now/Hint", Format(Word(Reached), grade, level));
	SetText("Right/Next/Hint", Format(Word(Reachable), subject.GradeCap(), subject.LevelCap()));
	SetText("Right/Now/Limit", cap(level));
	SetText("Right/Next/Limit", cap(subject.TopOf(grade + 1)));
}

void StrengthenRoom::ShowMaterials(const Strengthening &subject) {
	Step step = subject.NextStep();
	// With no step left, the texts are those of a plain strengthening, but the button is not ready
	// and AtTop is shown.
	SetText("Right/MaterialTitle", Word(step == Step::Advance ? GradeMaterials : LevelMaterials));
	SetText("Right/Uplifted/Text", Word(step == Step::Advance ? Words::Breakthrough : Strengthen));
	SetText("Right/Max", step == Step::None ? Word(AtTop) : "");
	ShowAsReady(At("Right/Uplifted"), step != Step::None);

	Costs costs = subject.StepCosts();
	Find<CostList>("Right/Material")->Show(costs);
	// Diamonds are offered only where the room has a reason to report and something missing has a
	// price.
	At("Right/Diamond")->Show(Ways().diamondReason && costs.MissingInDiamonds() > 0);
}

// Steps

void StrengthenRoom::OnClickUpliftedBtn() {
	auto subject = Subject();
	if (!subject) return;
	// TakeStep also answers when it could do nothing, so the outcome is told and the room redrawn
	// in every case.
	Tell(*subject, subject->TakeStep());
	Redraw();
}

void StrengthenRoom::OnClickDiamond() {
	auto subject = Subject();
	if (!subject) return;
	int price = subject->StepCosts().MissingInDiamonds();
	// Paying cannot lift the level cap, so at the cap the click is handled as a plain step, which
	// tells the player why it fails.
	bool isAtCap = subject->NextStep() == Step::Strengthen && subject->Level() >= subject->LevelCap();
	if (price < 1 || isAtCap) return OnClickUpliftedBtn(); // diamonds would change nothing
	if (subject->IsHungry()) return Toast(PutInFirst);     // nor do they stand in for pieces and pets
	auto question = Open<SmallHintPanel>();
	if (!question) return;
	question->Init_2(Word(MaterialsMissing), Format(Word(DiamondsForTheRest), price), Word(Words::Confirm),
	                 Word(Words::Cancel),
	                 [room = Ref<StrengthenRoom>(this), price, kind = subject->Kind(), ID = subject->ID()] {
		                 if (room) room->PayDiamonds(price, kind, ID);
	                 });
}

/// The step is taken when the game service has confirmed, also if the room has been left by then.
void StrengthenRoom::PayDiamonds(int price, int kind, int ID) {
	if (!Purchase::CheckDiamonds(price)) return;
	Purchase::PayDiamonds(price, Ways().diamondReason, [room = Ref<StrengthenRoom>(this), kind, ID] {
		// The subject is made again from kind and ID, because the room may be gone or have another
		// line chosen by now. Only the redraw needs the room.
		if (auto subject = Strengthening::Of(kind, ID)) Tell(*subject, subject->TakeStep(true));
		if (room) room->Redraw();
	});
}
