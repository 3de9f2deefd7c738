/*
 * Raises a pet's growth in two ways: by using up other pets, or by spending culture points in a
 * smaller window within the panel. MaterialList holds the chosen pets and is what the grid, the
 * strip and the preview are drawn from; a tap changes the list, and InitRight then redraws them.
 * PetAdvance decides who may be used and carries out the change. Both ways end in HasGrown, which
 * refreshes the display and the main screen's hint.
 */
#include "game/pets/growth/advance/BuddyCabinAdvancePanel.h"

#include "game/app/Words.h"
#include "game/home/AttributeNames.h"
#include "game/items/BackpackModule.h"
#include "game/pets/growth/advance/PetAdvance.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/pets/widgets/PetGains.h"
#include "game/pets/widgets/PetGrid.h"
#include "game/pets/widgets/PetPortrait.h"
#include "game/pets/widgets/PetStrip.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/PetData.h"
#include "game/world/mainscreen/MainPanel.h"

#include <algorithm>

COMPONENT_NAME(BuddyCabinAdvancePanel)

namespace {

enum : int {
	HighestGrowth = 1404,
	NoMaterial = 1425,
	UseValuedPets = 1434,
	Grown = 1506,
	AboutPoints = 3154,
	PointsHeld = 3155,
	TooFewPoints = 3157,
	NobodyToUse = 12286,
};

int Points() { return BackpackModule::GetPropNum(PetAdvance::CulturePoints); }
std::string PointsLine() { return PetTexts::Labelled(Word(PointsHeld), AsText(Points())); }

} // namespace

void BuddyCabinAdvancePanel::Created() {
	grid = Find<PetGrid>("Pets");
	grid->tapped = [this](const auto &material) { OnClickPetItem(material); };
	points = Find<CountControl>("Culture/Count");
	points->changed.Add([this](int) { PreviewPoints(); });
	OnClick("Clear", &BuddyCabinAdvancePanel::OnClickFalseBtn);
	OnClick("True", &BuddyCabinAdvancePanel::OnClickLvUpBtn);
	OnClick("CulturePoint", &BuddyCabinAdvancePanel::OnClickCulturePoint);
	OnClick("Culture/True", &BuddyCabinAdvancePanel::UsePoints);
	OnClick("Culture/False", &BuddyCabinAdvancePanel::CloseCulture);
	OnClick("Culture/Ret", &BuddyCabinAdvancePanel::CloseCulture);
	OnClick("Help", &BuddyCabinAdvancePanel::OnClickHelp);
	OnClick("Ret", &BuddyCabinAdvancePanel::OnClose);
}

void BuddyCabinAdvancePanel::Init(std::shared_ptr<Pet> p) {
	pet = std::move(p);
	if (!pet) return LoadPanel::ClosePanel(node);
	// The choice made for an earlier pet must not carry over, as it could even contain the new
	// pet.
	MaterialList.clear();
	InitLeft();
	InitRight();
}

// Rebuilds the candidates, which is needed when pets have been used up. A mere change of the
// choice goes through InitRight alone.
void BuddyCabinAdvancePanel::InitLeft() { grid->Show(PetAdvance::Materials(pet), Word(NobodyToUse)); }

void BuddyCabinAdvancePanel::InitRight() {
	grid->Select(MaterialList);
	Find<PetPortrait>("Pet")->Show(*pet);
	ShowGains();
	ShowMaterials();
	SetText("Points", PointsLine());
	for (const char *button : {"True", "Clear"}) ShowAsReady(At(button), !MaterialList.empty());
	// Points raise growth too, so they are of no use to a pet at its limit.
	ShowAsReady(At("CulturePoint"), Points() > 0 && !PetAdvance::IsAtLimit(*pet));
}

void BuddyCabinAdvancePanel::ShowGains() {
	// Includes the chosen pets and is capped at the limit, so the right-hand values never promise
	// more than UseMaterials gives.
	float growth = PetAdvance::GrowthWith(*pet, MaterialList);
	auto [attack, defence] = PetDuty::BonusOf(*pet);
	std::string limit = AsText(PetAdvance::Limit(*pet));
	// The stored text is shown as it is; the sum is rounded to two decimals when something has
	// been chosen.
	const std::string &now = pet->StarGrowVauleString;
	Find<PetGains>("Gains")->Show({
	    {PetTexts::Bare(PetWords::GrowthIs), now, MaterialList.empty() ? now : Fixed(growth, 2)},
	    {PetTexts::Bare(HighestGrowth), limit, limit},
	    {AttributeName(Attributes::Hp), PetData::GetBaseAttrib(*pet, Attributes::Hp, true),
	     PetData::GetNextLvFightBaseAttrib(*pet, pet->StarStrengthenLV, pet->StarLv, growth, pet->awakenLv,
	                                       Attributes::Hp, true)},
	    {PetTexts::Bare(PetWords::AttackIs), attack + PetData::GetPetAtt(*pet, true),
	     attack + PetData::GetPetNextAdvanceAtt(*pet, growth)},
	    {PetTexts::Bare(PetWords::DefenceIs), defence + PetData::GetPetDefend(*pet, true),
	     defence + PetData::GetPetNextAdvanceDefend(*pet, growth)},
	});
}

void BuddyCabinAdvancePanel::ShowMaterials() {
	auto strip = Find<PetStrip>("Materials");
	strip->Clear();
	// Tapping a pet in the strip takes the same path as in the grid, and so removes it from the
	// choice.
	for (const auto &material : MaterialList)
		strip->AddPet(material)->OnTap([this, material] { OnClickPetItem(material); });
}

// With other pets

void BuddyCabinAdvancePanel::OnClickPetItem(const std::shared_ptr<Pet> &material) {
	// A tap on a chosen pet takes it out; erase returns 0 if it was not chosen, and then it is
	// added. The limits below apply to adding, so a pet can be taken out even when the list is
	// full.
	if (std::erase(MaterialList, material) == 0) {
		if (MaterialList.size() >= PetAdvance::MostMaterials) return Toast(Words::Enough);
		// Asks about the growth before this pet is added, so the last one may overshoot. With a
		// limit of 10 and 9.5 reached, a pet worth 1 is accepted and yields 10; the one after it
		// is refused.
		if (PetAdvance::GrowthWith(*pet, MaterialList) >= PetAdvance::Limit(*pet))
			return Toast(PetWords::GrowthAtLimit);
		MaterialList.push_back(material);
	}
	InitRight();
}

void BuddyCabinAdvancePanel::OnClickFalseBtn() {
	MaterialList.clear();
	if (pet) InitRight();
}

void BuddyCabinAdvancePanel::OnClickLvUpBtn() {
	if (MaterialList.empty()) return Toast(NoMaterial);
	if (PetAdvance::IsAtLimit(*pet)) return Toast(PetWords::GrowthAtLimit);
	// Ordinary pets are used up without asking; a single valued one is enough for the warning.
	if (std::ranges::none_of(MaterialList, [](auto &material) { return PetAdvance::IsValued(*material); }))
		return UseMaterials();
	if (auto warning = Open<SmallHintPanel>())
		warning->Init(Word(Words::Note), Word(UseValuedPets), [self = Ref(this)] {
			if (self) self->UseMaterials();
		});
}

void BuddyCabinAdvancePanel::UseMaterials() {
	// WithPets checks the choice again, since pets may have become unavailable while the warning
	// was open. On failure the choice is kept.
	if (!PetAdvance::WithPets(pet, MaterialList)) return Toast(NobodyToUse);
	// The used pets must be out of the choice and the grid before HasGrown selects and draws
	// again.
	MaterialList.clear();
	InitLeft();
	HasGrown();
}

void BuddyCabinAdvancePanel::HasGrown() {
	InitRight();
	Toast(Grown);
	if (MainPanel::Me) MainPanel::Me->CheckPetAwakenRedPointHint();
}

// With culture points

void BuddyCabinAdvancePanel::OnClickCulturePoint() {
	if (!pet || PetAdvance::IsAtLimit(*pet)) return Toast(PetWords::GrowthAtLimit);
	At("Culture")->Show(true);
	SetText("Culture/Points", PointsLine());
	ShowAsReady(At("Culture/True"), Points() > 0);
	// MostPoints returns at least 1, so the range is valid even with no points at hand; UsePoints
	// turns that case down.
	points->SetRange(1, PetAdvance::MostPoints(*pet));
	points->Set(1);
	PreviewPoints();
}

void BuddyCabinAdvancePanel::PreviewPoints() {
	// A count of 0 gives the present growth, rounded the same way as the preview beside it.
	auto growth = [&](int count) {
		return Word(PetWords::GrowthIs) + AsText(PetAdvance::GrowthWithPoints(*pet, count));
	};
	SetText("Culture/Preview", growth(0) + "  →  " + growth(points->Count()));
}

void BuddyCabinAdvancePanel::UsePoints() {
	// The counter can stand at 1 while the player holds no points.
	if (points->Count() < 1 || points->Count() > Points()) return Toast(TooFewPoints);
	if (!PetAdvance::WithPoints(*pet, points->Count())) return Toast(PetWords::GrowthAtLimit);
	CloseCulture();
	HasGrown();
}

void BuddyCabinAdvancePanel::CloseCulture() { At("Culture")->Show(false); }

void BuddyCabinAdvancePanel::OnClickHelp() {
	if (auto help = Open<SmallHintPanel>())
		help->Init_2(Word(Words::Note), Word(AboutPoints), Word(Words::Confirm), "", nullptr);
}

void BuddyCabinAdvancePanel::OnClose() {
	LoadPanel::ClosePanel(node);
	auto list = Open<BuddyCabinListPanel>();
	if (!list) return;
	// The list is told which pet to select before Init fills it.
	list->SetSelectPet(pet);
	list->Init(IntoBuddyCabinListPanelType::点击图标, 0);
}
