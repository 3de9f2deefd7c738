#include "game/modes/arcane_weapons/views/BreakDownPage.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/items/rewards/RewardList.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "game/modes/arcane_weapons/ArcaneWeaponPanel.h"
#include "game/modes/arcane_weapons/views/WeaponList.h"
#include "game/ui/Toast.h"
#include "game/ui/gestures/GuardedTap.h"
#include "tables/group_skill_passivity_def.h"
#include "tables/role_attribute_def.h"

#include <algorithm>

namespace Entry {

COMPONENT_NAME(ArcaneWeaponPanel_BreakDown)

static ArcaneWeaponWarehouse &Store() { return *ArcaneWeaponWarehouse::Instance; }

std::vector<int> &ArcaneWeaponPanel_BreakDown::Levels() const {
	return Store().BreakDownFilterLevel[AsText(RightFilterType)];
}
std::vector<std::string> &ArcaneWeaponPanel_BreakDown::Effects() const {
	return Store().BreakDownFilterEffect[AsText(RightFilterType)];
}

void ArcaneWeaponPanel_BreakDown::Created() {
	Find<WeaponList>("List")->tapped = [this](const WeaponList::Weapon &weapon) { OnClickRightItem(weapon); };
	OnGuardedTap(*node, "Home", [this] {
		RightFilterType = RightFilterType == Live ? Fight : Live;
		BreakDownWeapons.clear();
		Init();
	});
	OnGuardedTap(*node, "Filter", [this] { InitFilter(); });
	OnGuardedTap(*node, "FilterUI/Reset", [this] {
		Levels().clear(), Effects().clear();
		InitFilter();
	});
	OnGuardedTap(*node, "FilterUI/Ret", [this] {
		At("FilterUI")->Show(false);
		Init();
	});
	OnGuardedTap(*node, "OneKey", [this] { OnClickOneKeyBreakDown(); });
	OnGuardedTap(*node, "BreakDown", [this] { OnClickBreakDown(); });
}

void ArcaneWeaponPanel_BreakDown::Shown() {
	Panel::Shown();
	BreakDownWeapons.clear();
	IsClickOneKeyBreakDown = false;
	At("FilterUI")->Show(false);
	Init();
}

void ArcaneWeaponPanel_BreakDown::Init() {
	enum Texts {
		TypeBeforeFirst = 3646,
		ChooseForMe = 3659,
		NoFilter = 3674,
		Qualities = 3676,
		EffectsChosen,
		ChooseNone = 3690
	};
	Find<WeaponList>("List")->Show(Store().FilterWeapons(RightFilterType, {}, {}, true), BreakDownWeapons);
	Find<RewardList>("Yield")->Show(ArcaneWeaponManager::preSalvage(BreakDownWeapons));
	SetText("Home/Text", Word(TypeBeforeFirst + RightFilterType));
	SetText("OneKey/Text", Word(IsClickOneKeyBreakDown ? ChooseNone : ChooseForMe));
	SetText("Num", AsText(Store().Count()) + "/" + AsText(ArcaneWeaponWarehouse::Limit));
	std::vector<std::string> names, lines;
	for (int level : Levels()) names.push_back(ArcaneWeaponManager::GetQualityName(level));
	if (!names.empty()) lines.push_back(Word(Qualities) + ": " + Join(names, ", "));
	if (!Effects().empty()) lines.push_back(Format(Word(EffectsChosen), int(Effects().size())));
	SetText("Select", lines.empty() ? Word(NoFilter) : Join(lines, "\n"));
}

void ArcaneWeaponPanel_BreakDown::OnClickRightItem(const ArcaneWeaponWarehouse::Weapon &weapon) {
	enum Texts { IsLocked = 3703, IsWorn };
	if (weapon->IsLock) return Toast(IsLocked);
	if (Store().EquipIsWear(*weapon)) return Toast(IsWorn);
	if (!std::erase(BreakDownWeapons, weapon)) BreakDownWeapons.push_back(weapon);
	Init();
}

void ArcaneWeaponPanel_BreakDown::OnClickOneKeyBreakDown() {
	constexpr int Nothing = 3698;
	if (!IsClickOneKeyBreakDown && Levels().empty() && Effects().empty()) return InitFilter();
	IsClickOneKeyBreakDown = !IsClickOneKeyBreakDown;
	BreakDownWeapons.clear();
	if (IsClickOneKeyBreakDown) {
		BreakDownWeapons = Store().FilterWeapons(RightFilterType, Levels(), Effects(), false);
		if (BreakDownWeapons.empty()) Toast(Nothing);
	}
	Init();
}

void ArcaneWeaponPanel_BreakDown::OnClickBreakDown() {
	constexpr int Nothing = 3698;
	auto items = ArcaneWeaponManager::Salvage(std::exchange(BreakDownWeapons, {}));
	if (items.empty()) return Toast(Nothing);
	IsClickOneKeyBreakDown = false;
	if (!ArcaneWeaponPanel::Me) return;
	ArcaneWeaponPanel::Me->AnimationPlay([self = Ref(this), items] {
		if (auto panel = Open<ShowRewardPanel>()) panel->Init(items, true);
		if (self) self->Init();
	});
}

// The filter

/// What an effect of a type is for.
static std::string NameOf(int effectType, int param) {
	enum Types { Harvest = 1, Attribute, Skill, Crafting, Wear };
	constexpr int HarvestBeforeFirst = 16, CraftingFirst = 7555, WearFirst = 7561;
	switch (effectType) {
	case Harvest: return Word(HarvestBeforeFirst + param);
	case Attribute:
		if (auto *row = CSV::role_attribute_def::Find(param)) return DescFormat::GetDesc(row->attribute_name());
		break;
	case Skill:
		if (auto *row = CSV::group_skill_passivity_def::Find(param)) return DescFormat::GetDesc(row->name());
		break;
	case Crafting:
		if (param >= 2 && param <= 6) return Word(CraftingFirst + param - 2);
		break;
	case Wear:
		if (param == 1 || param == 2) return Word(WearFirst + param - 1);
		break;
	}
	return "";
}

void ArcaneWeaponPanel_BreakDown::AddToggle(const std::string &name, const std::string &text, bool isOn,
                                            std::function<void()> toggle) {
	NodeRef item = Util::CloneObj(At("FilterUI/Item"), At("FilterUI/Scroll View/Viewport/Content"));
	item->name = name;
	item->Find<Text>("Text")->text = text;
	item->At("Checkmark")->Show(isOn);
	OnGuardedTap(*item, "", [this, toggle = std::move(toggle)] {
		toggle();
		InitFilter();
	});
}

template<class Value> static void Toggle(std::vector<Value> &list, const Value &value) {
	if (!std::erase(list, value)) list.push_back(value);
}

/// Qualities, and every effect that one of the player's weapons has.
void ArcaneWeaponPanel_BreakDown::InitFilter() {
	constexpr int EffectTypes = 5;
	At("FilterUI")->Show(true);
	Util::RemoveChildren(At("FilterUI/Scroll View/Viewport/Content"));
	for (int level = 1; level <= 5; level++)
		AddToggle("2_" + AsText(level), ArcaneWeaponManager::GetQualityName(level), std::ranges::count(Levels(), level),
		          [this, level] { Toggle(Levels(), level); });
	for (int type = 1; type <= EffectTypes; type++)
		for (int param : Store().EffectStatistics(RightFilterType, type)) {
			std::string effect = AsText(type) + "_" + AsText(param);
			AddToggle("3_" + effect, NameOf(type, param), std::ranges::count(Effects(), effect),
			          [this, effect] { Toggle(Effects(), effect); });
		}
}

} // namespace Entry
