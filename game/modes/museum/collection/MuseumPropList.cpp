/*
 * Fills a tabbed list with what the player has for the museum and reports taps through callbacks.
 * Init rebuilds the tabs and calls Refresh, which makes the entries of the open tab from Props;
 * ShowCounts and Mark afterwards just update the entries already there. `count` and `added` are
 * used while entries are made, so they have to be set before Init, while `chosen` is looked up at
 * the tap. The index `open` is shared by the tabs, their click handlers and Refresh, and refers to
 * `tabs` as InitTabs last sorted it.
 */
#include "game/modes/museum/collection/MuseumPropList.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/collection/MuseumPicture.h"
#include "game/modes/museum/workshop/CurrencySynthesis.h"
#include "game/ui/Screen.h"
#include "game/units/PetData.h"
#include "tables/decoration_def.h"

#include <algorithm>

namespace Museum {

COMPONENT_NAME(MuseumPropList)
SCREEN(MuseumPropList, .taps = Screen::Guided)

static constexpr int Currency = 3122;

void MuseumPropList::Init(std::vector<Kind> kinds, bool nothing) {
	this->kinds = std::move(kinds);
	hasNothing = nothing;
	// The open tab is remembered by its priority, since InitTabs may move it to another index; if
	// it has gone, the first one opens.
	int before = open < tabs.size() ? tabs[open].priority : 0;
	InitTabs();
	auto same = std::ranges::find(tabs, before, &Tab::priority);
	open = same == tabs.end() ? 0 : size_t(same - tabs.begin());
	Refresh();
}

void MuseumPropList::InitTabs() {
	// The priority is sort key, node name and identity in one. Exhibits get 9002, companions 9003
	// and currencies 11000, and a decoration tab has its type_id, so one of 10000 lands between
	// companions and currencies.
	constexpr int ExhibitsCome = 9000, CurrenciesCome = 11000;
	tabs.clear();
	for (Kind kind : kinds) {
		if (kind == Currencies) tabs.push_back({kind, kind, CurrenciesCome, Word(Currency)});
		if (kind == Elements || kind == ElementPets)
			tabs.push_back({kind, kind, ExhibitsCome + kind, PropModule::GetPropTypeDesc(ItemType(PlaceType(kind)))});
		if (kind != Decorations) continue;
		for (const MuseumProp &prop : Museum::Instance->makeDecorationList) {
			auto row = CSV::decoration_def::Find(prop.ID);
			if (!row || std::ranges::find(tabs, row->type_id(), &Tab::priority) != tabs.end()) continue;
			tabs.push_back({kind, row->type_id(), row->type_id(), DescFormat::GetDesc(row->type_name())});
		}
	}
	std::ranges::stable_sort(tabs, {}, &Tab::priority);
	NodeRef row = Find<Scroll>("Tabs")->Content();
	Util::RemoveChildren(row);
	for (size_t i = 0; i < tabs.size(); i++) {
		NodeRef tab = Util::CloneObj(At("Tab"), row);
		tab->name = AsText(tabs[i].priority);
		tab->Find<Text>("Text")->text = tabs[i].name;
		// The handler holds an index into `tabs`; it stays right because tabs and buttons are
		// rebuilt together.
		tab->Find<Button>("")->click.Set([this, i] {
			if (open == i) return;
			open = i;
			Find<Scroll>("Scroll View")->SetPosition({0, 1});
			Refresh();
		});
	}
}

void MuseumPropList::ShowTabs() {
	for (size_t i = 0; i < tabs.size(); i++)
		if (NodeRef tab = Find<Scroll>("Tabs")->Content()->Child(AsText(tabs[i].priority)))
			tab->Find<Image>("")->sprite = LoadSprite::GetCommen(i == open ? "BuildTips_2" : "BuildTips_1");
}

static bool IsAway(const MuseumProp &prop) {
	const MuseumStolenInfo &stolen = Museum::Instance->museumStolenInfo;
	for (auto type : MuseumShowroom::showRoomTypeList)
		if (prop.Type == ItemType(MuseumShowroom::ExhibitsOf(type))) return stolen.IsSteal(type, prop.ID);
	return false;
}

/// All levels of a thing may have become one, so equal entries are shown as one.
std::vector<MuseumProp> MuseumPropList::Props() const {
	const Tab &tab = tabs[open];
	std::vector<MuseumProp> props;
	if (tab.kind == Currencies) {
		for (const CurrencySynthesis &recipe : CurrencySynthesis::All())
			props.push_back({recipe.targetID, CurrencySynthesis::Type,
			                 BackpackModule::GetPropNum(CurrencySynthesis::Type, recipe.targetID)});
		return props;
	}
	for (MuseumProp prop : Museum::Instance->Owned(PlaceType(tab.kind))) {
		auto thing = PlaceObject::Find(PlaceType(tab.kind), prop.ID);
		if (!thing || (tab.kind == Decorations && thing->type_id != tab.typeID)) continue;
		// Two entries of 2 and 3 with the same id become one of 5: the first is kept with the
		// total, later ones are skipped.
		if (std::ranges::find(props, prop.ID, &MuseumProp::ID) != props.end()) continue;
		prop.Num = MuseumCollection::GetPropCount(prop.Type, prop.ID);
		if (hidesStolen && IsAway(prop)) continue;
		// Decorations stay at 0 because they can still be made; exhibits and companions go when
		// none is left.
		if (tab.kind == Decorations || prop.Num > 0) props.push_back(prop);
	}
	return props;
}

/// Of exhibits and companions only those are listed that stand nowhere.
std::string MuseumPropList::WhereMoreComeFrom() const {
	enum : int { FromArtifacts = 17782, FromCompanions };
	Kind kind = open < tabs.size() ? tabs[open].kind : Decorations;
	return kind == Elements ? Word(FromArtifacts) : kind == ElementPets ? Word(FromCompanions) : "";
}

void MuseumPropList::Refresh() {
	ShowTabs();
	items.clear();
	Util::RemoveChildren(Find<Scroll>("Scroll View")->Content());
	if (hasNothing) AddItem({-1, -1, 1});
	std::vector<MuseumProp> props = open < tabs.size() ? Props() : std::vector<MuseumProp>();
	for (const MuseumProp &prop : props) AddItem(prop);
	// The entry for nothing does not count here: the hint shows when the tab itself has no things.
	SetText("Null", props.empty() ? WhereMoreComeFrom() : "");
}

void MuseumPropList::AddItem(const MuseumProp &prop) {
	NodeRef node = Util::CloneObj(At("Item"), Find<Scroll>("Scroll View")->Content());
	node->name = AsText(prop.ID);
	bool isNothing = prop.Type < 0;
	for (const char *part : {"Icon", "LV", "Num"}) node->At(part)->Show(!isNothing);
	node->At("Null")->Show(isNothing);
	if (!isNothing) {
		node->Find<Text>("Name")->text = PropModule::GetPropName(prop.Type, prop.ID);
		ShowPicture(node->Find<Image>("Icon"), prop);
		auto type = PlaceTypeOf(prop.Type);
		// Props passes just ids that have a row or a recipe, so neither lookup is checked.
		int lv = type ? PlaceObject::Find(*type, prop.ID)->lv : CurrencySynthesis::Of(prop.ID)->lv;
		node->Find<Image>("LV")->color = PetData::GetPetColor(lv);
	}
	items.push_back({prop, node});
	ShowCount(items.back());
	// The handler keeps its own copy, so the Num that `chosen` gets is the one from when the entry
	// was made, even after ShowCounts.
	node->Find<Button>("")->click.Set([this, prop] {
		if (chosen) chosen(prop);
	});
	if (added) added(node, prop);
}

void MuseumPropList::ShowCount(const Item &item) const {
	auto type = PlaceTypeOf(item.prop.Type);
	int num = count ? count(item.prop) : item.prop.Num;
	item.node->Find<Text>("Num")->text = AsText(num);
	// When `type` is empty the second test already holds, so it is not read. A lock thus appears
	// just on a decoration with a count of 0 whose conditions are not met.
	bool isOpen = num > 0 || type != PlaceType::Decoration || MuseumCollection::IsUnlock(*type, item.prop.ID);
	item.node->At("Lock")->Show(!isOpen);
	bool isMarked = item.prop.ID == marked.ID && item.prop.Type == marked.Type;
	item.node->Find<Image>("")->sprite = LoadSprite::GetCommen(isMarked ? "BuildBG_2" : "BuildBG_1");
}

void MuseumPropList::ShowCounts() {
	for (Item &item : items) {
		if (item.prop.Type >= 0) item.prop.Num = BackpackModule::GetPropNum(item.prop.Type, item.prop.ID);
		ShowCount(item);
	}
}

void MuseumPropList::Mark(const MuseumProp &prop) {
	marked = prop;
	ShowCounts();
}

}
