/*
 * Holds the steps that the machines share: load a conversion, grey the button, ask for a count,
 * then pay and hand out the drop. A derived panel tells through OneExchange what one exchange
 * takes, and all checks of what can be paid start from that. Its own Created has to call this one,
 * which wires the question box and the refresh of the button. AskCount does not pay; the confirm
 * action it is given leads to Convert.
 */
#include "game/world/riddles/collection/Converter.h"

#include "game/app/Log.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/DropModule.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/CountControl.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/drop_def.h"
#include "tables/puzzle_material_conversion.h"

namespace Puzzle {

void Converter::Created() {
	SetText("Batch/False/Text", Word(Words::Cancel));
	for (const char *button : {"Batch/False", "Batch/Ret"}) OnClick(button, [this] { At("Batch")->Show(false); });
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	Uncovered::screens->Add(*this, [this] { ShowReady(); });
	ShowReady();
}

void Converter::ShowReady() {
	Costs once = OneExchange();
	// An empty cost is tested apart, because all_of in Affordable holds for an empty list.
	ShowAsReady(At("Synthesis"), !once.empty() && Affordable(once) > 0);
}

Conversion Conversion::Of(int id) {
	auto *row = CSV::puzzle_material_conversion::Get(id);
	if (!row) return {};
	return {DescFormat::GetDesc(row->name()), BaseUnitData::Of(row->item_type(), row->item_id(), row->item_num()),
	        BaseUnitData::Of(row->constant_item_type(), row->constant_item_id(), row->constant_item_num()),
	        row->drop_id()};
}

bool Converter::Load(Conversion next) {
	conversion = std::move(next);
	SetText("Title", conversion.name);
	if (conversion.inputs.empty()) LoadPanel::ClosePanel(node);
	// On false the derived Init must stop, as the panel is being closed.
	return !conversion.inputs.empty();
}

int Converter::Affordable(const Costs &once) {
	// A count of zero or less would put no bound on the exchanges, so such a row counts as one
	// that cannot be paid.
	if (std::ranges::all_of(once, [](const Cost &material) { return material.count > 0; }))
		return once.TimesMet(MostAtOnce);
	Log::Error("puzzle_material_conversion: a material has no count");
	return 0;
}

void Converter::AskCount(int title, int confirmText, std::string owned, std::function<void(int)> confirm) {
	Costs once = OneExchange();
	if (Affordable(once) < 1) return Toast(Costs::NotEnough);
	At("Batch")->Show(true);
	SetText("Batch/Title", Word(title));
	SetText("Batch/Owned", std::move(owned));
	SetText("Batch/True/Text", Word(confirmText));
	auto count = Find<CountControl>("Batch/Count");
	count->SetRange(1, std::max(1, Affordable(once)));
	count->Set(1);
	// Set replaces the action of the question before, so that one confirmation does not run
	// several.
	Find<Button>("Batch/True")->click.Set([this, count, once, confirm] {
		// Asked again, since the materials may have changed while the question was open.
		if (Affordable(once) < count->CountInRange()) return Toast(Costs::NotEnough);
		At("Batch")->Show(false);
		confirm(count->CountInRange());
	});
}

void Converter::Convert(const Costs &once, int dropID, int count) {
	constexpr int Received = 2790;
	// Before the payment, so that a missing drop costs the player nothing.
	if (!CSV::drop_def::Get(dropID)) return;
	// The crusher can arrive here with a count of 0, when the materials went while it worked.
	if (count < 1 || !once.Times(count).Pay()) return Toast(Costs::NotEnough);
	Records<PropInfo> rewards = DropModule::AnalysisDrop_3(dropID, float(count));
	DropModule::AddDropProp(rewards, false, 1);
	// The rewards have been added by now, so they do not depend on this panel opening.
	if (auto list = Open<ShowRewardPanel>()) list->Init(Word(Received), rewards, 0, "", {});
	Converted(rewards);
}

void Converter::ShowInSlot(std::string_view slot, const BaseUnitData &material) {
	At(slot)->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(material.Type, material.ID);
}

} // namespace Puzzle
