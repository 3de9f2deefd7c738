/*
 * Lets the player pick items from the bag and offers them to the altar in one go. Accepted reads
 * the bag afresh, while chosen holds the picks between redraws; Refresh joins the two by type and
 * id. Taps on tiles, and the button that picks everything, change chosen only. Nothing is spent
 * until Offer hands the picks to Altar and calls offered.
 */
#include "game/modes/lost_land/altar/Offerings.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/modes/lost_land/altar/Altar.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/QuantityControlPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/lostland_altar_def.h"

#include <algorithm>

COMPONENT_NAME(Offerings)

static constexpr int KeptForWalls = 15960; // a text

// Compares type and id but not the count, so a pick is still found after the owned number has
// changed. The item is captured by value and may outlive the argument.
static auto Same(const Cost &item) {
	return [item](const Cost &other) { return other.type == item.type && other.id == item.id; };
}

void Offerings::Created() {
	OnClick("Ret", [this] { node->Show(false); });
	// Picks everything except what the standing walls will ask for. With 10 owned and 4 needed it
	// picks 6; with 3 owned the result is -1 and the item drops out. The message comes only when
	// there was something to offer and all of it was held back.
	OnClick("All", [this] {
		chosen = Accepted();
		for (Cost &item : chosen) item.count -= Altar::NeededForWalls(item.type, item.id);
		std::erase_if(chosen, [](const Cost &item) { return item.count < 1; });
		if (chosen.empty() && !Accepted().empty()) Toast(KeptForWalls);
		Refresh();
	});
	OnClick("True", [this] { Offer(); });
	Uncovered::screens->Add(*this, [this] { Refresh(); });
}

// An item that the rules list twice is taken once; otherwise its whole stock would appear in two
// tiles.
Costs Offerings::Accepted() {
	Costs items;
	auto *rules = Altar::AltarRules();
	for (int i = 0; rules && i < rules->cost_item_type().size(); i++) {
		Cost item{rules->cost_item_type()[i], rules->cost_item_id()[i]};
		item.count = item.Owned();
		if (item.count > 0 && std::ranges::none_of(items, Same(item))) items.push_back(item);
	}
	return items;
}

void Offerings::Refresh() {
	Util::RemoveChildren(At("Scroll View/Viewport/Content"));
	Costs items = Accepted();
	SetText("Null", items.empty() ? Word(Words::NothingHere) : "");
	ShowAsReady(At("True"), !chosen.empty());
	for (const Cost &item : items) {
		NodeRef tile = Util::CloneObj(At("Item"), At("Scroll View/Viewport/Content"));
		auto choice = std::ranges::find_if(chosen, Same(item));
		bool isChosen = choice != chosen.end();
		tile->name = Format("{0}_{1}", item.type, item.id);
		tile->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(item.type, item.id, -1);
		tile->Find<Text>("Num")->text = AsText(item.count);
		tile->At("Click")->Show(isChosen);
		// The pick may be older than the bag, so the number shown is limited to what is owned now.
		tile->Find<Text>("Chosen")->text = isChosen ? "+" + AsText(std::min(choice->count, item.count)) : "";
		tile->Find<Button>("")->click.Set([this, item] { OnClickItem(item); });
	}
}

// A tap on a chosen item takes the pick back. Otherwise a single piece is chosen at once, and more
// than one asks for a number.
void Offerings::OnClickItem(const Cost &item) {
	if (std::erase_if(chosen, Same(item))) return Refresh();
	// The dialog may answer after this page is gone, so the callback holds a Ref and checks it
	// before use.
	auto choose = [self = Ref(this), item](int count) {
		if (!self || count < 1) return;
		self->chosen.push_back({item.type, item.id, count});
		self->Refresh();
	};
	if (item.count == 1) return choose(1);
	if (auto dialog = Open<QuantityControlPanel>())
		dialog->Init(PropModule::GetPropName(item.type, item.id), 1, 1, item.count, choose);
}

void Offerings::Offer() {
	constexpr int Accepts = 1659; // a text
	if (chosen.empty()) return Toast(Words::NothingChosen);
	int before = Land().lostLandAltars.Lv;
	// Moves the picks out first, which leaves chosen empty for the next opening. The level was
	// read above so that TellRise can report the rise of all picks together.
	for (const Cost &item : std::exchange(chosen, {})) Altar::AddAltarExp(item.type, item.id, item.count);
	Altar::TellRise(before);
	Toast(Accepts);
	node->Show(false);
	if (offered) offered();
}
