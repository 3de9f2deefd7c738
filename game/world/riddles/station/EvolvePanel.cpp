/*
 * Runs a dialog that has two faces, of which Init shows one: the choice of a pet and its target
 * while nothing is evolving, or the countdown while something is. Created ties the fixed buttons
 * to their handlers; Init must come before any of them is used, since it sets the data they work
 * on. A confirmed choice starts the evolution and calls Init again, which turns the panel to its
 * other face. The selected pet is shared by the list, the target buttons and the question.
 */
#include "game/world/riddles/station/EvolvePanel.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/IslandTime.h"
#include "game/items/costs/CostLine.h"
#include "game/pets/PetWorth.h"
#include "game/pets/house/BuddyCabinInfoPanel.h"
#include "game/pets/widgets/PetGrid.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/world/riddles/station/EvolveData.h"
#include "tables/pet_def.h"
#include "tables/pet_evolve.h"

COMPONENT_NAME(EvolvePanel)

namespace {

enum : int { EvolutionTitle = 3601, TakesDays = 3619, LeavesLineUps = 13561, Evolve = 15820 };

/// Fills the "Picture" and the "Name" of a widget.
void ShowSpecies(NodeRef widget, int petID) {
	auto *species = CSV::pet_def::Get(petID);
	widget->At("Picture")->Show(species);
	if (species) widget->Find<Image>("Picture")->sprite = LoadSprite::GetUnitPicture(species->res_id());
	widget->Find<Text>("Name")->text = species ? DescFormat::GetDesc(species->pet_name()) : "";
}

} // namespace

void EvolvePanel::Created() {
	SetText("Title", Word(EvolutionTitle));
	SetText("Running/Receive/Text", Word(Words::OK));
	OnClick("Running/Receive", &EvolvePanel::OnClickReceive);
	OnClick("Ret", &EvolvePanel::OnClose);
	Find<PetGrid>("Choice/Pets")->tapped = [this](const std::shared_ptr<Pet> &pet) { Select(pet); };
}

void EvolvePanel::Init(EvolveData &data, int deviceID) {
	evolveData = &data;
	this->deviceID = deviceID;
	// Init also runs on a panel already in use, after a start, so tasks of the earlier call are
	// stopped before a new countdown can begin.
	StopAll();
	At("Choice")->Show(!data.IsEvolving());
	At("Running")->Show(data.IsEvolving());
	if (data.IsEvolving())
		Run(InitEvolving());
	else
		InitContent();
}

void EvolvePanel::InitContent() {
	Records<Pet> pets = Evolution::Candidates(deviceID);
	for (const char *part : {"Choice/Pets", "Choice/Chosen"}) At(part)->Show(!pets.empty());
	SetText("Choice/None", pets.empty() ? Evolution::WhyNone(deviceID) : "");
	Find<PetGrid>("Choice/Pets")->Show(pets);
	// Selecting the first candidate fills SelectPet before any target button can be clicked. With
	// no candidates it is left as it was, and the part with those buttons stays hidden.
	if (!pets.empty()) Select(pets.front());
}

void EvolvePanel::Select(std::shared_ptr<Pet> pet) {
	SelectPet = std::move(pet);
	Find<PetGrid>("Choice/Pets")->Select({SelectPet});
	ShowSpecies(At("Choice/Chosen"), SelectPet->ID);
	// Targets belong to one pet, so the slots of the pet selected before have to go first, or both
	// sets would stand side by side.
	Util::RemoveChildren(At("Choice/Chosen/Targets"));
	for (auto *target : Evolution::Targets(*SelectPet)) AddTarget(*target);
}

void EvolvePanel::AddTarget(const CSV::pet_evolve &target) {
	NodeRef targets = At("Choice/Chosen/Targets"), slot = Util::CloneObj(At("Target"), targets);
	slot->name = AsText(targets->Count());
	ShowSpecies(slot, target.id());
	slot->Find<CostList>("Materials")->Show(Evolution::Materials(target));
	slot->Find<Text>("Evolve/Text")->text = Word(Evolve);
	// The handlers keep a reference to the table row, which must therefore outlive the slot. The
	// pet is not captured: OnClickEvolve reads SelectPet at the click, which fits because Select
	// rebuilds the slots with every change.
	slot->Find<Button>("Evolve")->click.Add([this, &target] { OnClickEvolve(target); });
	slot->Find<Button>("Picture")->click.Add([this, &target] { OnClickTarget(target.id()); });
}

void EvolvePanel::OnClickTarget(int target) {
	if (auto info = Open<BuddyCabinInfoPanel>()) info->Init(target);
}

void EvolvePanel::OnClickEvolve(const CSV::pet_evolve &target) {
	if (!Evolution::Check(*SelectPet, target)) return;
	// The answer may come after the panel has closed, so the reference to it is tested first. Only
	// a successful Start leads back to Init; otherwise the choice stays as it is.
	auto start = [panel = Ref(this), &target] {
		if (panel && Evolution::Start(*panel->evolveData, panel->SelectPet, target))
			panel->Init(*panel->evolveData, panel->deviceID);
	};
	std::string text = Word(TakesDays);
	if (PetWorth::StandsInLineUps(*SelectPet)) text += "\n\n" + InRed(Word(LeavesLineUps));
	if (auto question = Open<SmallHintPanel>()) question->Init(Word(Words::Note), text, start);
}

// Refreshes the time and the bar once a second until the progress reaches 1. An evolution that is
// already complete skips the loop and gets its button at once.
Task EvolvePanel::InitEvolving() {
	ShowSpecies(At("Running"), evolveData->EvolveTarget);
	while (evolveData->m_EvolutionProgress() < 1) {
		SetText("Running/Wait/Time", Word(Words::TimeLeft) + IslandTime(evolveData->EvolveCountdown()));
		Find<Image>("Running/Wait/Slider/Image")->fill.amount = evolveData->m_EvolutionProgress();
		co_await Seconds(1);
	}
	At("Running/Wait")->Show(false);
	At("Running/Receive")->Show(true);
}

void EvolvePanel::OnClickReceive() {
	Evolution::Receive(*evolveData, deviceID);
	OnClose();
}
