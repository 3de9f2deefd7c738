/*
 * Offers cards with companions, of which the player opens one and calls it for gold. The cards,
 * the opened ones and whether today's call is spent are kept in IslandEliminateData; the panel
 * itself remembers only ClickIndex, the card chosen. InitCallList draws everything anew on
 * creation, on a change of date and after other cards were bought. Both purchases pass through
 * Ask, which runs the given method once the player agrees.
 */
#include "game/modes/islands/tiles/EliminateCallPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/BackpackModule.h"
#include "game/modes/islands/IslandEliminateData.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/tweens/SizeChanges.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/island_triple_pet_def.h"

namespace IslandsPlunder {

COMPONENT_NAME(EliminateCallPanel)
SCREEN(EliminateCallPanel, .taps = Screen::Guided)

namespace {

enum : int {
	IsYours = 3189,
	SpendGold = 3190,
	ChooseFirst = 3191,
	NewCardsIn = 3192,
	AllAreYours = 3194,
	CalledToday = 3202,
	Rules = 3203,
	DamageIs = 3214,
	OnlyOneOpens = 13443,
	CallThis = 15180,
	OtherCards = 16060
};

/// Null for a card that is not there, or that no table knows.
const CSV::island_triple_pet_def *PetOf(int index) {
	int petID = IslandEliminateData::Instance->GetCallPetIDByIndex(index);
	return petID == 0 ? nullptr : CSV::island_triple_pet_def::Get(petID);
}

/// A text, once somebody was called today.
int WhyNobodyElse() {
	// 0 doubles as "nothing stands against it", so callers can test the number and hand the same
	// one to Toast.
	if (!IslandEliminateData::Instance->IsDraw) return 0;
	return IslandEliminateData::Instance->IsAnybodyLeft() ? CalledToday : AllAreYours;
}

} // namespace

void EliminateCallPanel::Created() {
	// The reset comes first, because InitCallList draws whatever cards the data holds at that
	// moment.
	IslandEliminateData::Instance->ResetCallPetByTime();
	InitCallList();
	UpdateChains::dateChanged->Add(*this, [this] {
		IslandEliminateData::Instance->ResetCallPetByTime();
		InitCallList();
	});
	for (int card = 0; card < IslandEliminateData::Applicants; card++)
		Card(card)->Find<Button>("")->click.Set([this, card] { OnClickCard(card); });
	OnClick("Content/Reset", [this] { OnClickReset(); });
	OnClick("Content/Buy", [this] { OnClickBuy(); });
	OnClick("Content/Help", [this] { OnClickHelp(); });
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
}

void EliminateCallPanel::Frame() {
	SetText("Content/Gold/Text", AsText(BackpackModule::GetPropNum(Items::Gold)));
	bool isAnybodyLeft = IslandEliminateData::Instance->IsAnybodyLeft();
	SetText("Content/Time", isAnybodyLeft ? Word(NewCardsIn) + IslandEliminateData::ResetCallTime() : "");
	// Gold plays no part in this: the button can look ready without enough of it, and BuyPet then
	// tells of the lack.
	ShowAsReady(At("Content/Buy"), !WhyNobodyElse() && ClickIndex != None);
	ShowAsReady(At("Content/Reset"), !WhyNobodyElse());
}

Vec3 EliminateCallPanel::GetGuidePosition(int GuideID) const {
	constexpr int Close = 4011;
	return PositionOf(GuideID == Close ? At("Content/Ret") : NodeRef());
}

// The cards

void EliminateCallPanel::InitCallList() {
	bool isAnybodyHere = IslandEliminateData::Instance->GetCallPetCount() > 0;
	SetText("Content/None", isAnybodyHere ? "" : Word(AllAreYours));
	At("Content/Buy")->Show(isAnybodyHere);
	At("Content/Reset")->Show(IslandEliminateData::Instance->HasOtherCards());
	// This has to precede the loop, since InitCard sets ClickIndex again when it meets an open
	// card.
	ClickIndex = None;
	for (int card = 0; card < IslandEliminateData::Applicants; card++) InitCard(card);
}

void EliminateCallPanel::InitCard(int index) {
	auto *pet = PetOf(index);
	NodeRef card = Card(index);
	card->Show(pet != nullptr);
	if (!pet) return;
	card->Find<Image>("Face/Icon")->sprite = LoadSprite::GetUnitPicture(pet->res_id());
	card->Find<Image>("Face/Attrib")->sprite = LoadSprite::GetDamageTypeIcon(pet->pet_attribute());
	card->Find<Text>("Face/Name")->text = DescFormat::GetDesc(pet->pet_name());
	card->Find<Text>("Face/Damage")->text = Word(DamageIs) + Word(Words::Colon) + AsText(pet->pet_damage());
	// Once somebody was called, all cards lie open and ClickIndex ends at the last one.
	// WhyNobodyElse turns taps away before that value is read.
	bool isOpen = IslandEliminateData::Instance->IsDraw || IslandEliminateData::Instance->CardIsUnLock(index);
	if (isOpen) ClickIndex = index;
	ShowFace(index, isOpen);
}

void EliminateCallPanel::ShowFace(int index, bool isOpen) {
	Card(index)->Find<Image>("")->sprite = LoadSprite::GetIslandsPlunder(isOpen ? "Card_2" : "Card_1");
	Card(index)->At("Face")->Show(isOpen);
}

void EliminateCallPanel::OnClickCard(int index) {
	if (int why = WhyNobodyElse()) return Toast(why);
	// A second tap on the open card does nothing; a tap on another one is refused, so one card at
	// most is chosen.
	if (ClickIndex != None) return index == ClickIndex ? void() : Toast(OnlyOneOpens);
	ClickIndex = index;
	// Recorded in the data as well, so that InitCard finds the card open when the panel is built
	// again.
	IslandEliminateData::Instance->AddUnLockCallCards(index);
	At("Content/Reset")->Show(IslandEliminateData::Instance->HasOtherCards());
	Turn(index);
}

/// Turns it over.
void EliminateCallPanel::Turn(int index) {
	static constexpr Vec3 Flat{1, 1, 1}, Edge{0.1f, 1, 1};
	static constexpr float Half = 0.2f;
	auto turn = Card(index)->Find<SizeChanges>("");
	// The card narrows to a tenth of its width in 0.2 seconds, changes its face there, where the
	// swap is hardly seen, and widens again in another 0.2.
	turn->Init(Flat, Edge, Half, 1, [this, index, turn] {
		ShowFace(index, true);
		turn->Init(Edge, Flat, Half);
	});
}

// Calling

void EliminateCallPanel::Ask(const std::string &what, Handler confirmed) {
	auto question = Open<SmallHintPanel>();
	if (!question) return;
	// The question may outlast this panel, so it holds a Ref and calls the handler only while the
	// panel exists.
	question->Init(Word(Words::Note), Format(Word(SpendGold), IslandEliminateData::Price, what),
	               [self = Ref(this), confirmed] {
		               if (self) ((*self).*confirmed)();
	               });
	question->GoWithToday(); // as the cards do
}

void EliminateCallPanel::OnClickBuy() {
	if (int why = WhyNobodyElse()) return Toast(why);
	auto *pet = PetOf(ClickIndex);
	if (!pet) return Toast(ChooseFirst);
	Ask(Format(Word(CallThis), DescFormat::GetDesc(pet->pet_name())), &EliminateCallPanel::BuyPet);
}

void EliminateCallPanel::BuyPet() {
	// The cards may have changed while the question stood open, for instance with the date, so the
	// card is read and checked again before gold is spent.
	auto *pet = PetOf(ClickIndex);
	if (!pet || IslandEliminateData::Instance->PetIsInHouse(pet->id())) return Toast(IsYours);
	if (!IslandEliminateData::Instance->CallPet(ClickIndex)) return Toast(Words::NotEnoughGold);
	// The other cards turn over too and show who else was there. ClickIndex is cleared only
	// afterwards, because the loop needs it to pass over the card that is already open.
	for (int card = 0; card < IslandEliminateData::Instance->GetCallPetCount(); card++)
		if (card != ClickIndex) Turn(card);
	ClickIndex = None;
	Toast(DescFormat::GetDesc(pet->pet_name()) + "*1");
}

void EliminateCallPanel::OnClickReset() {
	if (int why = WhyNobodyElse()) return Toast(why);
	Ask(Word(OtherCards), &EliminateCallPanel::Reset);
}

void EliminateCallPanel::Reset() {
	if (!IslandEliminateData::Instance->BuyOtherCards()) return Toast(Words::NotEnoughGold);
	// Needed here because the new cards are only in the data so far; it also drops the old choice.
	InitCallList();
}

void EliminateCallPanel::OnClickHelp() {
	if (auto hint = Open<ShowHintInfoPanel>()) hint->Init(Word(Words::Note), Word(Rules), true, Align::MiddleLeft);
}

} // namespace IslandsPlunder
