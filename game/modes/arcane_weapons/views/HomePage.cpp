/*
 * Puts weapons on the two halves and manages the stock, in two panels that work on the same
 * Store(). Neither keeps a copy of what is worn: after a change they read the store again and
 * redraw. On the home page a tap on an empty place goes through Choose and Offer to a list of
 * candidates, and ends in Init for that half. The warehouse page keeps one selected weapon, and
 * InitContent draws the list, the selection and the details from it.
 */
#include "game/modes/arcane_weapons/views/HomePage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/arcane_weapons/ArcaneWeaponInfoPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "game/modes/arcane_weapons/views/WeaponList.h"
#include "game/ui/widgets/IntoView.h"

#include <algorithm>

namespace Entry {

COMPONENT_NAME(ArcaneWeaponPanel_HomePage)
COMPONENT_NAME(ArcaneWeaponPanel_Warehouse)

static constexpr int HowToComeByOne = 16203; // a text

// Whatever is not Fight counts as the "Live" half.
static const char *HalfOf(int type) { return type == Fight ? "Fight" : "Live"; }

void ArcaneWeaponPanel_HomePage::Created() {
	// The nodes are numbered from 1 and the places from 0, so place 0 is the node "1".
	for (int type : {Live, Fight})
		for (int place = 0; place < ArcaneWeaponWarehouse::Places; place++)
			OnClick(Format("{0}/Content/{1}", HalfOf(type), place + 1),
			        [this, type, place] { OnClickPlace(type, place); });
	OnClick("WarehouseUI/Ret", [this] { At("WarehouseUI")->Show(false); });
}

// What is worn can also change on the warehouse page, so both halves are read anew whenever this
// one appears.
void ArcaneWeaponPanel_HomePage::Shown() {
	Panel::Shown();
	At("WarehouseUI")->Show(false);
	Init(Live);
	Init(Fight);
}

void ArcaneWeaponPanel_HomePage::Init(int type) {
	NodeRef half = At(HalfOf(type));
	auto worn = Store().GetWearedWeapon(type);
	for (int place = 0; place < ArcaneWeaponWarehouse::Places; place++) {
		auto &weapon = worn[size_t(place)];
		half->Find<Image>("Content/" + AsText(place + 1) + "/Image")->sprite =
		    weapon ? weapon->GetSprte() : LoadSprite::GetCommen("Null_0");
		// An element is shown on the Fight half alone, and a value of 0 from FivePhases() hides
		// it.
		bool hasElement = type == Fight && weapon && weapon->FivePhases();
		NodeRef element = half->At("Wuxing/" + AsText(place + 1));
		element->Show(hasElement);
		if (hasElement) element->Find<Image>("")->sprite = LoadSprite::GetWuxing(weapon->FivePhases());
	}
	// The lines from CheckTriggerAiois exist for Fight only and stand above the totals of the worn
	// weapons.
	auto lines = type == Fight ? Store().CheckTriggerAiois() : std::vector<std::string>();
	for (auto &line : Store().StatisticsWearData(type)) lines.push_back(line);
	half->Find<Text>("Scroll View/Viewport/Content/Desc")->text = lines.empty() ? Word(Words::None) : Join(lines, "\n");
}

void ArcaneWeaponPanel_HomePage::OnClickPlace(int type, int place) {
	auto weapon = Store().GetWearedWeapon(type)[size_t(place)];
	if (!weapon) return Choose(type, place);
	// The answer may come after this panel is gone. The store is changed regardless, and just the
	// redraw depends on self.
	ArcaneWeaponInfoPanel::Show(weapon, ArcaneWeaponPanel::ModeEnum::Wear,
	                            [self = Ref(this), weapon, type](int answer) {
		                            if (answer != ArcaneWeaponInfoPanel::Main) return;
		                            Store().UnWear(*weapon);
		                            if (self) self->Init(type);
	                            });
}

/// Offers what could be worn there.
void ArcaneWeaponPanel_HomePage::Choose(int type, int place) {
	At("WarehouseUI")->Show(true);
	auto list = Find<WeaponList>("WarehouseUI/List");
	// The callback carries type and place, so it is set again for every place that is tapped; an
	// old one would put the weapon somewhere else.
	list->tapped = [this, type, place](const WeaponList::Weapon &weapon) {
		ArcaneWeaponInfoPanel::Show(weapon, ArcaneWeaponPanel::ModeEnum::Wear,
		                            [self = Ref(this), weapon, type, place](int answer) {
			                            if (answer != ArcaneWeaponInfoPanel::Main) return;
			                            Store().Wear(*weapon, place);
			                            if (self) self->At("WarehouseUI")->Show(false), self->Init(type);
		                            });
	};
	auto filter = Find<WeaponFilter>("WarehouseUI/FilterBtn");
	filter->changed = [this] { Offer(); };
	// The filter has to be set to this type before Offer reads its matches.
	filter->BeginFor(type);
	Offer();
}

void ArcaneWeaponPanel_HomePage::Offer() {
	auto weapons = Find<WeaponFilter>("WarehouseUI/FilterBtn")->Matches();
	// Weapons already worn are left out, so this list cannot move one from place to place.
	std::erase_if(weapons, [](auto &weapon) { return Store().EquipIsWear(*weapon); });
	Find<WeaponList>("WarehouseUI/List")->Show(weapons, {});
	// The hint depends on the whole store being empty, not on a filter that lets nothing through.
	if (!Store().Count()) SetText("WarehouseUI/List/Null", Word(HowToComeByOne));
}

void ArcaneWeaponPanel_Warehouse::Created() {
	Find<WeaponFilter>("FilterBtn")->changed = [this] {
		// The old selection may not pass the new filter. Without one, InitContent takes the first
		// match.
		selectedWeapon = nullptr;
		InitContent();
	};
	Find<WeaponList>("List")->tapped = [this](const WeaponList::Weapon &weapon) {
		selectedWeapon = weapon;
		InitContent();
	};
	OnClick("Wear", [this] {
		if (!selectedWeapon) return;
		if (Store().EquipIsWear(*selectedWeapon))
			Store().UnWear(*selectedWeapon);
		else
			Store().Wear(*selectedWeapon);
		InitContent();
		// Wearing or taking off can change the sorted order, so the row is looked up by the
		// weapon's code after the redraw.
		BringIntoView(At("List/Scroll View/Viewport/Content")->Child(selectedWeapon->code)); // worn ones stand first
	});
	OnClick("Lock", [this] {
		if (selectedWeapon) selectedWeapon->IsLock = !selectedWeapon->IsLock;
		InitContent();
	});
	ArcaneWeaponManager::came->Add(*this, [this] { InitContent(); });
}

void ArcaneWeaponPanel_Warehouse::Shown() {
	Panel::Shown();
	selectedWeapon = nullptr;
	Find<WeaponFilter>("FilterBtn")->Begin();
	InitContent();
}

void ArcaneWeaponPanel_Warehouse::InitContent() {
	auto weapons = Find<WeaponFilter>("FilterBtn")->Matches();
	ArcaneWeaponManager::Sort(weapons);
	// This has to follow the sorting, or the default would not be the weapon at the top of the
	// list. An existing selection is kept.
	if (!selectedWeapon && !weapons.empty()) selectedWeapon = weapons[0];
	Find<WeaponList>("List")->Show(weapons, {selectedWeapon});
	if (!Store().Count()) SetText("List/Null", Word(HowToComeByOne));
	SetText("Limit", AsText(Store().Count()) + "/" + AsText(ArcaneWeaponWarehouse::Limit));
	InitDown();
}

void ArcaneWeaponPanel_Warehouse::InitDown() {
	for (const char *part : {"Wear", "Lock"}) At(part)->Show(bool(selectedWeapon));
	// The texts are emptied first so that nothing of an earlier weapon remains when none is
	// selected.
	SetText("Name", "");
	SetText("Desc/Viewport/Content/Text", "");
	if (!selectedWeapon) return;
	std::string element = ArcaneWeaponManager::GetFivePhasesTypeName(selectedWeapon->FivePhases());
	SetText("Name", selectedWeapon->Name() + (element.empty() ? "" : "·" + element));
	SetText("Desc/Viewport/Content/Text", Join(selectedWeapon->EffectDescStatisticsNoColor(), "\n"));
	SetText("Wear/Text", Word(Store().EquipIsWear(*selectedWeapon) ? Words::TakeOff : Words::PutOn));
	SetText("Lock/Text", Word(selectedWeapon->IsLock ? Words::IsLocked : Words::IsNotLocked));
}

} // namespace Entry
