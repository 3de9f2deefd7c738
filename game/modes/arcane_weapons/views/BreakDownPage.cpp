/*
 * Lets the player pick weapons of one type, shows what they would yield and then salvages them.
 * The page turns on BreakDownWeapons: taps, the one-tap button and the breakdown itself change it,
 * and Init redraws the chosen weapons, the yield, the button's word, the saved filter's summary
 * and the list. IsClickOneKeyBreakDown is true only while a choice begun with the one-tap button
 * has not run empty. Answers from other panels can arrive after the page has gone, so their
 * callbacks hold a Ref and test it first.
 */
#include "game/modes/arcane_weapons/views/BreakDownPage.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/items/rewards/RewardList.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponInfoPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "game/modes/arcane_weapons/ArcaneWeaponPanel.h"
#include "game/modes/arcane_weapons/views/WeaponList.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"

#include <algorithm>

namespace Entry {

COMPONENT_NAME(ArcaneWeaponPanel_BreakDown)

WeaponChoice ArcaneWeaponPanel_BreakDown::ForOneKey() const {
	std::string type = AsText(RightFilterType);
	return {Store().BreakDownFilterLevel[type], Store().BreakDownFilterEffect[type]};
}

void ArcaneWeaponPanel_BreakDown::Created() {
	auto list = Find<WeaponList>("List");
	list->tapped = [this](const WeaponList::Weapon &weapon) { OnClickRightItem(weapon); };
	list->held = [this](const WeaponList::Weapon &weapon) {
		ArcaneWeaponInfoPanel::Show(weapon, ArcaneWeaponPanel::ModeEnum::InformationDisplay, [self = Ref(this)](int) {
			if (self) self->Init();
		});
	};
	Find<WeaponList>("Chosen")->tapped = [this](const WeaponList::Weapon &weapon) { OnClickLeftItem(weapon); };
	OnClick("Home", [this] {
		RightFilterType = RightFilterType == Live ? Fight : Live;
		BreakDownWeapons.clear();
		IsClickOneKeyBreakDown = false;
		Init();
	});
	OnClick("Grade", [this] {
		Find<FilterDialog>("FilterUI")->InitFilter(RightFilterType, ForList(), [this] { InitRight(); });
	});
	for (const char *button : {"Filter", "Summary"})
		OnClick(button, [this] {
			// Changes the saved filter and its summary; weapons are chosen by it only at the next
			// tap on OneKey.
			Find<FilterDialog>("FilterUI")->InitFilter(RightFilterType, ForOneKey(), [this] { InitLeftFilter(); });
		});
	OnClick("OneKey", [this] { OnClickOneKeyBreakDown(); });
	OnClick("BreakDown", [this] { OnClickBreakDown(); });
	ArcaneWeaponManager::came->Add(*this, [this] { InitRight(); });
}

void ArcaneWeaponPanel_BreakDown::Shown() {
	Panel::Shown();
	BreakDownWeapons.clear();
	IsClickOneKeyBreakDown = false;
	At("FilterUI")->Show(false);
	Init();
}

void ArcaneWeaponPanel_BreakDown::Init() {
	enum { ChooseForMe = 3659, ChooseNone = 3690 };
	auto chosen = BreakDownWeapons;
	// The copy leaves out weapons that were locked or put on after being chosen, so neither the
	// chosen row nor the yield counts them.
	std::erase_if(chosen, [](auto &weapon) { return weapon->IsLock || Store().EquipIsWear(*weapon); });
	Find<WeaponList>("Chosen")->Show(chosen, {});
	ShowAsReady(At("BreakDown"), !chosen.empty());
	Find<RewardList>("Yield")->Show(ArcaneWeaponManager::preSalvage(chosen));
	SetText("OneKey/Text", Word(IsClickOneKeyBreakDown ? ChooseNone : ChooseForMe));
	InitLeftFilter();
	InitRight();
}

/// What can be broken down stands last, behind the worn and the locked ones.
void ArcaneWeaponPanel_BreakDown::InitRight() {
	constexpr int TypeBeforeFirst = 3646;
	auto [levels, effects] = ForList();
	auto weapons = Store().FilterWeapons(RightFilterType, levels, effects, true);
	// Worn outranks locked, so a weapon that is both sorts as 0. The stable sort keeps the order
	// from FilterWeapons within each group.
	std::ranges::stable_sort(weapons, std::less(), [](auto &weapon) {
		return Store().EquipIsWear(*weapon) ? 0 : weapon->IsLock ? 1 : 2;
	});
	Find<WeaponList>("List")->Show(weapons, BreakDownWeapons);
	ShowAsTab(At("Grade"), !levels.empty() || !effects.empty());
	// The word numbers follow the types: type 1 takes 3647.
	SetText("Home/Text", Word(TypeBeforeFirst + RightFilterType));
	SetText("Num", AsText(Store().Count()) + "/" + AsText(ArcaneWeaponWarehouse::Limit));
}

/// Says what one tap would choose. Effects that no weapon has any more are forgotten.
void ArcaneWeaponPanel_BreakDown::InitLeftFilter() {
	enum { NoFilter = 3674, Qualities = 3676, EffectsChosen };
	auto [levels, effects] = ForOneKey();
	std::erase_if(effects, [this](const std::string &effect) {
		// "3_12" stays only if some weapon of this type has an effect of type 3 with parameter 12;
		// a text without exactly two parts goes too.
		auto parts = Split(effect, "_");
		return parts.size() != 2 ||
		       !std::ranges::count(Store().EffectStatistics(RightFilterType, ToInt(parts[0])), ToInt(parts[1]));
	});
	std::vector<std::string> names, lines;
	for (int level : levels) names.push_back(ArcaneWeaponManager::GetQualityName(level));
	if (!names.empty()) lines.push_back(Word(Qualities) + Word(Words::Colon) + Join(names, Punctuation::Also()));
	if (!effects.empty()) lines.push_back(Format(Word(EffectsChosen), int(effects.size())));
	SetText("Select", lines.empty() ? Word(NoFilter) : Join(lines, "\n"));
}

void ArcaneWeaponPanel_BreakDown::OnClickRightItem(const ArcaneWeaponWarehouse::Weapon &weapon) {
	enum { IsLocked = 3703, IsWorn };
	if (weapon->IsLock) return Toast(IsLocked);
	if (Store().EquipIsWear(*weapon)) return Toast(IsWorn);
	// Erase reports how many went; zero means the weapon was not chosen yet, so the tap adds it.
	if (!std::erase(BreakDownWeapons, weapon)) BreakDownWeapons.push_back(weapon);
	IsClickOneKeyBreakDown &= !BreakDownWeapons.empty();
	Init();
}

void ArcaneWeaponPanel_BreakDown::OnClickLeftItem(const ArcaneWeaponWarehouse::Weapon &weapon) {
	// The callback holds its own copy of the pointer, because the reference may be gone by the
	// time the panel answers.
	ArcaneWeaponInfoPanel::Show(weapon, ArcaneWeaponPanel::ModeEnum::BreakDown, [self = Ref(this), weapon](int) {
		if (!self) return;
		std::erase(self->BreakDownWeapons, weapon);
		self->IsClickOneKeyBreakDown &= !self->BreakDownWeapons.empty();
		self->Init();
	});
}

void ArcaneWeaponPanel_BreakDown::OnClickOneKeyBreakDown() {
	enum { NothingSuitable = 781, NoFilter = 3674 };
	auto [levels, effects] = ForOneKey();
	// Empty lists let everything through, so without this stop a tap would choose each unlocked,
	// unworn weapon of the type.
	if (!IsClickOneKeyBreakDown && levels.empty() && effects.empty()) return Toast(NoFilter);
	// Remembered before the flag is set anew: a tap while the flag is on only clears the choice,
	// and the empty result then needs no notice.
	bool wereChosen = IsClickOneKeyBreakDown;
	BreakDownWeapons.clear();
	if (!wereChosen) BreakDownWeapons = Store().FilterWeapons(RightFilterType, levels, effects, false);
	IsClickOneKeyBreakDown = !BreakDownWeapons.empty();
	if (!wereChosen && !IsClickOneKeyBreakDown) Toast(NothingSuitable);
	Init();
}

void ArcaneWeaponPanel_BreakDown::OnClickBreakDown() {
	enum { Rare = 3, SomeAreRare = 9001, SomeAreInWork = 10650 };
	// Grade 3 and up asks first, and that question wins over the one for weapons being refined. An
	// empty choice raises neither and goes straight to BreakDown.
	bool areRare = std::ranges::any_of(BreakDownWeapons, [](auto &weapon) { return weapon->Grade() >= Rare; });
	if (!areRare && std::ranges::none_of(BreakDownWeapons, [](auto &weapon) { return weapon->IsBeingRefined(); }))
		return BreakDown();
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Note), Word(areRare ? SomeAreRare : SomeAreInWork), [self = Ref(this)] {
			if (self) self->BreakDown();
		});
}

void ArcaneWeaponPanel_BreakDown::BreakDown() {
	constexpr int Nothing = 3698;
	// The exchange empties the choice before Salvage runs, so a redraw during it cannot show spent
	// weapons as chosen.
	auto items = ArcaneWeaponManager::Salvage(std::exchange(BreakDownWeapons, {}));
	IsClickOneKeyBreakDown = false;
	if (items.empty()) return Init(), Toast(Nothing);
	if (!ArcaneWeaponPanel::Me) return;
	// The callback shows the rewards even if this page is gone by then; only the redraw needs it.
	ArcaneWeaponPanel::Me->AnimationPlay([self = Ref(this), items] {
		if (auto panel = Open<ShowRewardPanel>()) panel->Init(items);
		if (self) self->Init();
	});
}

} // namespace Entry
