/*
 * Lets the player choose how many pieces of fodder one pet eats and feeds them in one go. Init
 * takes the pet and sets the range of the counter, a change of the counter rewrites the hints, and
 * confirming leaves checks and payment to PetFeeding before it calls back and closes.
 */
#include "game/pets/growth/PetFeedPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/costs/Costs.h"
#include "game/pets/growth/PetFeeding.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/CountControl.h"
#include "game/units/PetData.h"

COMPONENT_NAME(PetFeedPanel)

namespace {
enum : int { Held = 1770, Plus = 2470, FedSoMany = 2591 };
}

void PetFeedPanel::Created() {
	count = Find<CountControl>("Count");
	count->changed.Add([this](int) { SetNumHint(); });
	OnClick("True", &PetFeedPanel::OnClickTrueBtn);
	OnClick("False", &PetFeedPanel::OnClose);
	OnClick("Ret", &PetFeedPanel::OnClose);
	Uncovered::screens->Add(*this, [this] { SetNumHint(); });
}

void PetFeedPanel::Init(std::shared_ptr<Pet> p, std::function<void()> callback) {
	pet = std::move(p);
	if (!pet) return OnClose();
	FeedCallBack = std::move(callback);
	auto [type, id] = PetFeeding::Fodder(*pet);
	Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(type, id);
	count->SetRange(1, PetFeeding::MostPieces(*pet));
	count->Set(1);
	SetNumHint();
}

void PetFeedPanel::SetNumHint() {
	// The counter and the screens can call this while no pet is set.
	if (!pet) return;
	// Widened to 64 bits before the multiplication, so a large count cannot overflow an int.
	SetText("Food", Word(Words::Food) + Word(Plus) + AsText(int64_t(count->Count()) * PetData::GetFeedUnitNum()));
	SetText("Stock", PetTexts::Phrase({Word(Held), AsText(PetFeeding::FodderAtHand(*pet))}));
}

void PetFeedPanel::OnClickTrueBtn() {
	int pieces = count->Count();
	// Feed checks and pays by itself; when it fails, the panel stays open and the player can pick
	// a smaller number.
	if (!pet || !PetFeeding::Feed(*pet, pieces)) return Toast(Costs::NotEnough);
	if (FeedCallBack) FeedCallBack();
	OnClose();
	auto [type, id] = PetFeeding::Fodder(*pet);
	Toast(Format(Word(FedSoMany), PropModule::GetPropName(type, id), pieces));
}
