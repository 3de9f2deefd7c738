/*
 * Refines one selected weapon and lets the player compare the outcome with its present abilities.
 * The outcome waits in the weapon's own refined list until "Reserve" swaps it in or "Abandon"
 * clears it. The selection changes in Select alone, which then redraws the list and, through
 * InitRight, the details and costs. Locks are edited in a separate box that collects differences
 * in LockStateChange and writes them to the entries on confirmation.
 */
#include "game/modes/arcane_weapons/views/RefiningPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/items/PropType.h"
#include "game/items/costs/CostLine.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "game/modes/arcane_weapons/ArcaneWeaponPanel.h"
#include "game/modes/arcane_weapons/views/WeaponList.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"

#include <algorithm>

namespace Entry {

COMPONENT_NAME(ArcaneWeaponPanel_Refined)
SCREEN(ArcaneWeaponPanel_Refined, .taps = Screen::Guided, .parts = {{"EntryLock", Screen::Free}})

static constexpr int MostRows = 4;

void ArcaneWeaponPanel_Refined::Created() {
	Find<WeaponFilter>("FilterBtn")->changed = [this] { InitLeft(); };
	Find<WeaponList>("List")->tapped = [this](const WeaponList::Weapon &weapon) { Select(weapon); };
	OnClick("Refined", [this] { OnClickRefined(); });
	OnClick("Reserve", [this] {
		if (!seleteWeapon || seleteWeapon->refined.empty()) return;
		// The exchange empties the waiting list in the same step that hands it over, so InitRight
		// hides both answers afterwards and a second tap does nothing.
		seleteWeapon->ReplaceEntry(std::exchange(seleteWeapon->refined, {}));
		InitRight();
	});
	OnClick("Abandon", [this] {
		if (seleteWeapon) seleteWeapon->refined.clear();
		InitRight();
	});
	OnClick("Lock", [this] { InitEntryLock(); });
	for (int row = 1; row <= MostRows; row++)
		OnClick("EntryLock/Entry/" + AsText(row), [this, row] { OnClickLock(row); });
	OnClick("EntryLock/Lock", [this] { OnClickLockEntryTrue(); });
	OnClick("EntryLock/Ret", [this] { At("EntryLock")->Show(false); });
	// With a weapon selected the lists are redrawn around it; otherwise the first match is taken,
	// which may be the one that just arrived.
	ArcaneWeaponManager::came->Add(*this, [this] { seleteWeapon ? Select(seleteWeapon) : InitLeft(); });
}

void ArcaneWeaponPanel_Refined::Shown() {
	Panel::Shown();
	At("EntryLock")->Show(false);
	Find<WeaponFilter>("FilterBtn")->Begin();
	InitLeft();
}

void ArcaneWeaponPanel_Refined::InitLeft() {
	auto weapons = Find<WeaponFilter>("FilterBtn")->Matches();
	// No match means no selection, and InitRight then hides the controls and empties the texts.
	Select(weapons.empty() ? nullptr : weapons[0]);
}

void ArcaneWeaponPanel_Refined::Select(const ArcaneWeaponWarehouse::Weapon &weapon) {
	seleteWeapon = weapon;
	Find<WeaponList>("List")->Show(Find<WeaponFilter>("FilterBtn")->Matches(), {seleteWeapon});
	InitRight();
}

void ArcaneWeaponPanel_Refined::InitRight() {
	for (const char *part : {"Refined", "Lock", "Material"}) At(part)->Show(bool(seleteWeapon));
	auto refined = seleteWeapon ? seleteWeapon->refined : std::vector<EntryWarehouse::Ability>();
	// The answers depend on the weapon's own list, so an outcome left undecided shows up again
	// when the weapon is selected later.
	for (const char *answer : {"Reserve", "Abandon"}) At(answer)->Show(!refined.empty());
	SetText("Name", seleteWeapon ? seleteWeapon->Name() : "");
	SetText("Now/Viewport/Content/Desc", seleteWeapon ? Join(seleteWeapon->EffectDescStatistics(), "\n") : "");
	std::vector<std::string> next;
	for (auto &entry : refined) next.push_back(entry->EffectDesc());
	SetText("Next/Viewport/Content/Desc", Join(next, "\n"));
	if (!seleteWeapon) return;
	Costs costs = seleteWeapon->GetRefinedMaterial();
	// A result of 0 adds no diamond line to the costs.
	if (int diamonds = ArcaneWeaponManager::RefiningDiamonds(*seleteWeapon))
		costs.push_back({PropType::Diamond, 1, diamonds});
	Find<CostList>("Material")->Show(costs);
}

void ArcaneWeaponPanel_Refined::OnClickRefined() {
	constexpr int Refined = 7551;
	if (!seleteWeapon) return;
	// Self is tested twice because the page can go away before the result comes and again while
	// the animation plays. The new abilities are drawn after it.
	ArcaneWeaponManager::Refine(seleteWeapon, [self = Ref(this)] {
		if (self && ArcaneWeaponPanel::Me)
			ArcaneWeaponPanel::Me->AnimationPlay([self] {
				if (!self) return;
				Toast(Refined);
				self->InitRight();
			});
	});
}

// Locking abilities

void ArcaneWeaponPanel_Refined::InitEntryLock() {
	if (!seleteWeapon) return;
	// This method also redraws the open box after each tap, so pending changes may be dropped only
	// when the box is being opened.
	if (!At("EntryLock")->Shown()) LockStateChange.clear();
	At("EntryLock")->Show(true);
	auto entries = seleteWeapon->Entries();
	for (int row = 1; row <= MostRows; row++) {
		NodeRef line = At("EntryLock/Entry/" + AsText(row));
		line->Show(row <= int(entries.size()));
		if (row > int(entries.size())) continue;
		auto &entry = *entries[size_t(row - 1)];
		auto change = LockStateChange.find(entry.code);
		line->Find<Text>("Text")->text = entry.EffectDescNoColor();
		line->At("Checkmark")->Show(change == LockStateChange.end() ? entry.isLock : change->second);
	}
}

void ArcaneWeaponPanel_Refined::OnClickLock(int row) {
	constexpr int KeepOneOpen = 7552;
	auto entries = seleteWeapon->Entries();
	if (row > int(entries.size())) return;
	int locked = seleteWeapon->LockedEntries();
	// The map holds only states that differ from the stored ones, so each entry shifts the stored
	// count by exactly one. With a limit of 4, two stored locks and one pending lock give 3, and
	// locking another is refused because 3 + 1 reaches 4. Unlocking is not limited.
	for (auto [code, isLocked] : LockStateChange) locked += isLocked ? 1 : -1;
	auto &entry = *entries[size_t(row - 1)];
	bool isLocked = LockStateChange.contains(entry.code) ? LockStateChange[entry.code] : entry.isLock;
	if (!isLocked && locked + 1 >= seleteWeapon->EntryLimit()) return Toast(KeepOneOpen);
	// Tapping back to the stored state removes the entry, which keeps the count above correct.
	if (!isLocked == entry.isLock)
		LockStateChange.erase(entry.code);
	else
		LockStateChange[entry.code] = !isLocked;
	InitEntryLock();
}

void ArcaneWeaponPanel_Refined::OnClickLockEntryTrue() {
	// The exchange leaves the map empty for the next time. A code that no longer leads to an entry
	// is skipped.
	for (auto [code, isLocked] : std::exchange(LockStateChange, {}))
		if (auto entry = EntryWarehouse::Instance->GetEntry(code)) entry->isLock = isLocked;
	At("EntryLock")->Show(false);
	InitRight();
}

} // namespace Entry
