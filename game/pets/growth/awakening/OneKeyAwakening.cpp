/*
 * Awakens many pets of one level together. Begin opens the first step that some pet can take, and
 * ShowStep builds the rows from the plans of AwakenPlans::ForAllAt. Ticks change only the entries,
 * and ShowChoice draws them. After a confirmation OneKeyAwaken carries out the ticked plans and
 * builds the step anew, since the remaining plans were made for the earlier stock.
 */
#include "game/pets/growth/awakening/OneKeyAwakening.h"

#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/costs/Costs.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/pets/widgets/PetStrip.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/PetData.h"
#include "tables/pet_awake_def.h"
#include "tables/pet_def.h"

COMPONENT_NAME(OneKeyAwakening)

namespace {

constexpr int NothingChosen = 2426; // a text
constexpr const char *Rows = "Scroll View/Viewport/Content";

// A step joins two neighbouring levels, so there is one less than rows: six rows would give the
// steps from 0 to 4.
int StepCount() { return int(CSV::pet_awake_def::ms_table.size()) - 1; }

bool CanBeTaken(int step) {
	// Each pet is tried alone, with nothing reserved, as one is enough. The level is compared
	// first because IsAwaken searches the whole house.
	return std::ranges::any_of(PlayerData::GetPetHouse(),
	                           [&](const auto &pet) { return pet->awakenLv == step && AwakenPlans::IsAwaken(pet); });
}

bool UsesTraveller(const AwakenPlan &plan) {
	return std::ranges::any_of(plan.materials, [](const auto &material) { return PetDuty::Travels(*material); });
}

} // namespace

void OneKeyAwakening::Created() {
	for (int from = 0; from < StepCount(); from++) {
		NodeRef button = Util::CloneObj(At("StepItem"), At("Steps"));
		button->name = AsText(from + 1);
		button->Find<Text>("From")->text = PetTexts::AwakeningName(from);
		button->Find<Text>("To")->text = PetTexts::AwakeningName(from + 1);
		button->Find<Button>("")->click.Add([this, from] {
			// Opening the same step again would rebuild its rows and lose the ticks.
			if (from == step) return;
			ShowStep(from);
			Find<Scroll>("Scroll View")->SetPosition({0, 1});
		});
	}
	OnClick("Down/All", &OneKeyAwakening::OnClickAll);
	OnClick("Down/Awaken", &OneKeyAwakening::OnClickOneKeyAwaken);
}

void OneKeyAwakening::Begin() {
	At("Down")->Show(AwakenPlans::HeroIsHome());
	At("Notice")->Show(!AwakenPlans::HeroIsHome());
	int first = 0;
	while (first < StepCount() && !CanBeTaken(first)) first++;
	// If no step can be taken, `first` has run past the last one, so the page falls back to step
	// 0.
	ShowStep(first < StepCount() ? first : 0);
}

void OneKeyAwakening::ShowStep(int from) {
	step = from;
	ShowSteps();
	// Entries and rows go together, because the button of a row holds the index of its entry.
	entries.clear();
	Util::RemoveChildren(At(Rows));
	auto plans = AwakenPlans::ForAllAt(step);
	// Done before the rows are added, as their indices are fixed then; within both groups the
	// order of the plans stays.
	std::ranges::stable_partition(plans, UsesTraveller); // where the player will notice them
	for (const AwakenPlan &plan : plans) AddEntry(plan);
	At("Null")->Show(entries.empty());
	At("Headings")->Show(!entries.empty());
	allAreChosen = false;
	ShowChoice();
}

void OneKeyAwakening::ShowSteps() {
	for (int from = 0; from < At("Steps")->Count(); from++) {
		NodeRef button = At("Steps")->Child(from);
		button->Find<Image>("")->sprite = LoadSprite::GetCommen(from == step ? "ShopClick_2" : "ShopClick_1");
		button->At("RedPoint")->Show(CanBeTaken(from));
	}
}

void OneKeyAwakening::AddEntry(const AwakenPlan &plan) {
	NodeRef row = Util::CloneObj(At("Item"), At(Rows));
	row->name = AsText(int(entries.size()));
	// The level is raised on a separate pet for display; the real one changes only when the plan
	// is carried out.
	auto awake = PetData::CreatIdenticalPet(*plan.pet);
	awake->awakenLv++;
	awake->IsLock = plan.pet->IsLock;
	PetStrip::Fill(*row->Find<PetCell>("Now"), plan.pet);
	PetStrip::Fill(*row->Find<PetCell>("Next"), awake);
	auto materials = row->Find<PetStrip>("Materials");
	for (auto [id, num] : plan.stones) materials->AddItem(PetData::RaceStoneType, id, num);
	for (const auto &material : plan.materials) materials->AddPet(material);
	row->Find<Button>("Choose")->click.Add([this, place = entries.size()] { OnClickEntry(place); });
	entries.push_back({plan, row});
}

// Choosing

void OneKeyAwakening::ShowChoice() {
	for (const Entry &entry : entries) entry.row->At("Choose/Mark")->Show(entry.isChosen);
	At("Down/All/Mark")->Show(allAreChosen);
	ShowAsReady(At("Down/Awaken"), !Chosen().empty());
}

std::vector<AwakenPlan> OneKeyAwakening::Chosen() const {
	std::vector<AwakenPlan> plans;
	for (const Entry &entry : entries)
		if (entry.isChosen) plans.push_back(entry.plan);
	return plans;
}

void OneKeyAwakening::OnClickEntry(size_t place) {
	entries[place].isChosen = !entries[place].isChosen;
	// Cleared even if this tick completes the set, so the next press of the button for all ticks
	// entries instead of clearing them.
	allAreChosen = false;
	ShowChoice();
}

/// An entry that would use up a trained pet has to be chosen by hand.
void OneKeyAwakening::OnClickAll() {
	if (entries.empty()) return Toast(NothingChosen);
	bool wereAll = allAreChosen;
	// With three entries of which one uses a trained pet, a press ticks the other two and shows
	// the hint. Once the third is ticked by hand, a press keeps it and sets allAreChosen, and the
	// press after that clears all three.
	for (Entry &entry : entries) entry.isChosen = !wereAll && (entry.isChosen || !entry.plan.UsesTrained());
	allAreChosen = !wereAll && std::ranges::all_of(entries, &Entry::isChosen);
	constexpr int TrainedLeftOut = 17721; // a text
	if (!wereAll && !allAreChosen) Toast(TrainedLeftOut);
	ShowChoice();
}

// Awakening

void OneKeyAwakening::OnClickOneKeyAwaken() {
	auto plans = Chosen();
	if (plans.empty()) return Toast(NothingChosen);
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Note), AwakenPlans::Question(std::ranges::any_of(plans, &AwakenPlan::UsesTrained)),
		               [self = Ref(this)] {
			               // The page may be gone by the time the question is answered.
			               if (self) self->OneKeyAwaken();
		               });
}

void OneKeyAwakening::OneKeyAwaken() {
	auto plans = Chosen();
	if (!AwakenPlans::Awaken(plans)) {
		// A refusal changes no pet, so the rows and their ticks can stay as they are.
		allAreChosen = false;
		ShowChoice();
		return Toast(Costs::NotEnough);
	}
	// The plans share their pets with the house, so the level reported here is already the new
	// one.
	for (const AwakenPlan &plan : plans)
		if (auto *species = CSV::pet_def::Find(plan.pet->ID))
			TalkingDataMoudle::GameMonitorByKeyValuePair("伙伴觉醒", PetTexts::ForReports(species->pet_name()),
			                                             AsText(plan.pet->awakenLv));
	Toast(PetWords::Awakened);
	ShowStep(step);
	awakened();
}
