/*
 * Takes one chosen material, fills a progress bar over a few seconds and then exchanges it for its
 * drop. Init makes the list of accepted materials, from which both the display and the chooser are
 * fed. The visible bar is itself the sign that the machine works: while it shows, taps on the
 * slot, the button and the icons do nothing. This keeps the chosen material fixed until
 * UpdateSlider pays for it at the end.
 */
#include "game/world/riddles/collection/Puzzle_OreCrusher.h"

#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/DropModule.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/riddles/collection/MaterialChooser.h"

namespace Puzzle {

COMPONENT_NAME(Puzzle_OreCrusher)

namespace {

// Numbers of texts, looked up through Word.
enum : int { Owned = 5503, OreIn = 2791, MaterialsOut = 2792, Crush = 2793, Working = 2794 };

} // namespace

void Puzzle_OreCrusher::Created() {
	Converter::Created();
	SetText("In/Text", Word(OreIn));
	SetText("Out/Text", Word(MaterialsOut));
	SetText("Synthesis/Text", Word(Crush));
	OnClick("Slot", &Puzzle_OreCrusher::OnClickSlot);
	OnClick("Synthesis", &Puzzle_OreCrusher::OnClickSynthesis);
}

void Puzzle_OreCrusher::Init(Conversion made) {
	if (!Load(std::move(made))) return;
	accepted.clear();
	for (const BaseUnitData &material : conversion.inputs)
		if (!Util::ArrayContain(accepted, material)) accepted.push_back(material);
	InitLeft();
}

int Puzzle_OreCrusher::DropOf(const BaseUnitData &material) const {
	const auto &inputs = conversion.inputs;
	// Searched from the back. For inputs A, B, A the last A has a distance of 3 from the end of
	// the reversed list, so the index is 2 and the third drop is used.
	auto fromLast = std::find(inputs.rbegin(), inputs.rend(), material);
	// When nothing is found, 0 - 1 wraps to the largest size_t, which fails the next test and
	// gives 0.
	auto at = size_t(inputs.rend() - fromLast) - 1;
	return at < conversion.drops.size() ? conversion.drops[at] : 0;
}

/// What comes out is shown by one roll for each material.
void Puzzle_OreCrusher::InitLeft() {
	for (const char *column : {"In/List", "Out/List"}) Util::RemoveChildren(At(column));
	Records<PropInfo> outputs;
	for (const BaseUnitData &material : accepted) {
		// Rolled for display; nothing from it is added to the player's things.
		Records<PropInfo> sample = DropModule::AnalysisDrop_3(DropOf(material), 1);
		if (material.Type == 0 || sample.empty()) continue;
		AddIcon("In/List", material);
		for (auto &item : sample) DropModule::Merge(outputs, *item);
	}
	// The 1 just completes the record; these icons show no amount.
	for (auto &item : outputs) AddIcon("Out/List", {item->Type, item->ID, 1});
}

void Puzzle_OreCrusher::AddIcon(std::string_view column, const BaseUnitData &item) {
	NodeRef icon = Util::CloneObj(At("Item"), At(column));
	icon->name = item.ToNameString();
	icon->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(item.Type, item.ID);
	icon->Find<Button>("")->click.Add([this, item] {
		if (!IsWorking()) PropInfoPanel::ShowOwned(item.AsCost());
	});
}

void Puzzle_OreCrusher::OnClickSlot() {
	if (IsWorking()) return;
	auto choose = [this](const BaseUnitData &material) {
		inCrusher = material;
		ShowInSlot("Slot", material);
		ShowReady();
		return true;
	};
	// Short materials may be put in here, as refusesShort stays false. The button is then grey and
	// AskCount refuses.
	Find<MaterialChooser>("Chooser")->Ask(
	    {.materials = accepted, .confirmText = Words::Confirm, .showsNeed = false, .confirm = choose});
}

void Puzzle_OreCrusher::OnClickSynthesis() {
	if (IsWorking()) return;
	if (!inCrusher) return Toast(NothingPutIn);
	AskCount(Crush, Words::Confirm, Word(Owned) + AsText(inCrusher->AsCost().Owned()),
	         [this](int count) { Run(UpdateSlider(count)); });
}

Task Puzzle_OreCrusher::UpdateSlider(int count) {
	constexpr float Duration = 3, Full = 0.99f;
	// From here on IsWorking holds, until the bar is hidden again.
	At("Progress")->Show(true);
	ShowAsReady(At("Synthesis"), false);
	// Each frame adds its share of three seconds: a step of 0.03 adds 0.01. Stopping at 0.99 makes
	// it about 2.97 seconds.
	for (float filled = 0; filled < Full; filled += Clock::Step() / Duration) {
		Find<Image>("Progress/Image")->fill.amount = filled;
		SetText("Progress/Text", Word(Working) + AsText(int(std::nearbyint(filled * 100))) + "%");
		co_await NextFrame();
	}
	At("Progress")->Show(false);
	ShowReady();
	// Nothing was set aside at the start, so the count is cut to what can still be paid: of 5
	// asked with enough for 3, 3 are made. With 0, Convert refuses.
	Convert(OneExchange(), DropOf(*inCrusher), std::min(count, Affordable(OneExchange())));
}

} // namespace Puzzle
