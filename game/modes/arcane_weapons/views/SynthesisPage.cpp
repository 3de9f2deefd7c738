/*
 * Gathers weapons as ingredients for one of a better quality and hands them over to be combined.
 * LeftSeletedQuality picks the recipe: SetQualityCount tells how many weapons of each quality it
 * needs, and Missing, IsFull and InitCenter measure SeleteWeapons against that.
 * RightSeletedQuality decides merely which part of the stock is listed. A change of type or target
 * empties the selection, since it was made for other needs. OnClickSynthesis checks and asks, and
 * Synthsis carries it out.
 */
#include "game/modes/arcane_weapons/views/SynthesisPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/PropType.h"
#include "game/items/costs/CostLine.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponInfoPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "game/modes/arcane_weapons/views/WeaponList.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/gestures/ListenClickEventType.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/addition_attribute_equipment_def.h"

#include <algorithm>

namespace Entry {

COMPONENT_NAME(ArcaneWeaponPanel_Synthesis)

static constexpr int Legendary = 5, Slots = 5;
static constexpr int SteadyHand = 5002; ///< goods of the arcane shop

void ArcaneWeaponPanel_Synthesis::Created() {
	// Targets run from 2 to 5 and ingredients from 1 to 4: the lowest quality cannot be the aim,
	// and a legendary weapon cannot be an ingredient.
	for (int quality = 2; quality <= Legendary; quality++) {
		SetText("Left/" + AsText(quality) + "/Text", ArcaneWeaponManager::GetQualityName(quality));
		OnClick("Left/" + AsText(quality), [this, quality] { OnClickLeftBtn(quality); });
	}
	for (int quality = 1; quality < Legendary; quality++) {
		SetText("Right/" + AsText(quality) + "/Text", ArcaneWeaponManager::GetQualityName(quality));
		OnClick("Right/" + AsText(quality), [this, quality] { OnClickRightBtn(quality); });
	}
	Find<WeaponList>("Right/List")->tapped = [this](const WeaponList::Weapon &weapon) { OnClickRightItem(weapon); };
	OnClick("Center/Switch", [this] { OnClickSwitch(); });
	OnClick("Center/OneKey", [this] { OnClickOneKey(); });
	OnClick("Center/Synthesis", [this] { OnClickSynthesis(); });
	OnClick("Center/Luck", [] {
		if (auto shop = Open<SmallShopPanel>()) shop->Init(SmallShopType::秘器, 1, SteadyHand);
	});
	ArcaneWeaponManager::came->Add(*this, [this] { InitRightProp(); });
}

void ArcaneWeaponPanel_Synthesis::Shown() {
	Panel::Shown();
	// The page opens on Fight if anything is worn there, and otherwise on Live.
	SeleteType = Store().GetWearedCount(Fight) ? Fight : Live;
	StartAnew();
}

void ArcaneWeaponPanel_Synthesis::StartAnew() {
	// The order matters: the target is forgotten first, then the items for the current type are
	// cloned, and OnClickLeftBtn goes over those clones to set their marks.
	SeleteTargetID = 0;
	InitLeftProp();
	OnClickLeftBtn(2);
	OnClickRightBtn(1);
}

/// How long the purchase that helps still runs, and what it changes.
void ArcaneWeaponPanel_Synthesis::Frame() {
	// Both texts are worked out every frame, so the countdown and the odds change when the time
	// runs out, without a tap. With nothing left the countdown is empty.
	int64_t left = ArcaneWeaponWarehouse::SecondsLeft(SteadyHand);
	SetText("Center/Luck/Num", left > 0 ? TimeFormat::GetTimeFormat_2(left, "时分秒", ":") : "");
	SetText("Center/Probability", ArcaneWeaponManager::SynthesisProbability(LeftSeletedQuality));
}

int ArcaneWeaponPanel_Synthesis::Missing(int Quality) const {
	// The first count belongs to quality 1. If the counts are 3 and 1 and two weapons of quality 1
	// are chosen, one is missing; quality 3 lies past the end and needs none.
	auto counts = ArcaneWeaponManager::SetQualityCount(LeftSeletedQuality);
	if (Quality > int(counts.size())) return 0;
	return counts[size_t(Quality - 1)] -
	       int(std::ranges::count_if(SeleteWeapons, [=](auto &weapon) { return weapon->Grade() == Quality; }));
}

bool ArcaneWeaponPanel_Synthesis::IsFull() const {
	for (int quality = 1; quality < Legendary; quality++)
		if (Missing(quality) > 0) return false;
	return true;
}

bool ArcaneWeaponPanel_Synthesis::LacksTarget() const { return LeftSeletedQuality == Legendary && !SeleteTargetID; }

// What is to come of it

void ArcaneWeaponPanel_Synthesis::InitLeftProp() {
	NodeRef list = At("Left/Scroll View/Viewport/Content");
	Util::RemoveChildren(list);
	for (const CSV::addition_attribute_equipment_def &row : CSV::addition_attribute_equipment_def::ms_table) {
		// The items are legendary weapons of the current type whose access is 0.
		if (row.grade() != Legendary || row.type() != SeleteType || row.access() != 0) continue;
		int id = row.id();
		NodeRef item = Util::CloneObj(At("Left/Item"), list);
		item->name = AsText(id);
		item->Find<Image>("Image")->sprite = LoadSprite::GetArcaneWeaponIcon(id);
		item->Find<Text>("Name")->text = DescFormat::GetDesc(row.name());
		auto gestures = item->Add<ListenClickEventType>();
		gestures->ClickOBJEvent.Add([this, id](const NodeRef &) {
			// The gesture asks the screen itself whether a tap counts at this moment.
			if (!Screen::TakesTap(node)) return;
			// The id has to be set before the call, which reads it to mark the item and to decide
			// whether the button is ready.
			SeleteTargetID = id;
			OnClickLeftBtn(Legendary);
		});
		gestures->LongClickOBJEvent.Add([id](const NodeRef &) {
			if (!PropInfoPanel::Me) PropInfoPanel::Show(PropType::ArcaneWeapon, id, 1);
		});
	}
}

/// Only a legendary weapon is chosen. Which one the others become is left to chance, so nothing is marked for them.
void ArcaneWeaponPanel_Synthesis::OnClickLeftBtn(int Quality) {
	LeftSeletedQuality = Quality;
	// Another target needs other numbers, so the ingredients start from nothing. SeleteTargetID
	// stays, and its mark returns when the player comes back to legendary.
	SeleteWeapons.clear();
	for (int one = 2; one <= Legendary; one++) ShowAsTab(At("Left/" + AsText(one)), one == Quality);
	for (const NodeRef &target : At("Left/Scroll View/Viewport/Content")->Children())
		target->At("Click")->Show(Quality == Legendary && target->name == AsText(SeleteTargetID));
	InitCenter();
	InitRightProp();
}

void ArcaneWeaponPanel_Synthesis::OnClickSwitch() {
	SeleteType = SeleteType == Fight ? Live : Fight;
	StartAnew();
}

// What goes into it

void ArcaneWeaponPanel_Synthesis::OnClickRightBtn(int Quality) {
	RightSeletedQuality = Quality;
	for (int one = 1; one < Legendary; one++) ShowAsTab(At("Right/" + AsText(one)), one == Quality);
	InitRightProp();
}

void ArcaneWeaponPanel_Synthesis::InitRightProp() {
	// The chosen weapons are handed over along with the stock so that the list can tell them
	// apart.
	Find<WeaponList>("Right/List")->Show(Store().FilterWeapons_4(SeleteType, RightSeletedQuality), SeleteWeapons);
}

void ArcaneWeaponPanel_Synthesis::OnClickRightItem(const ArcaneWeaponWarehouse::Weapon &weapon) {
	// A tap on a chosen weapon takes it out again at once, without opening the info panel.
	if (std::erase(SeleteWeapons, weapon)) return InitCenter(), InitRightProp();
	if (Missing(weapon->Grade()) < 1) return Toast(Words::Enough);
	ArcaneWeaponInfoPanel::Show(weapon, ArcaneWeaponPanel::ModeEnum::Synthesis, [self = Ref(this), weapon](int answer) {
		// The target may have changed while the info panel was open, so the need is checked once
		// more. Any answer other than Closed adds the weapon.
		if (!self || answer == ArcaneWeaponInfoPanel::Closed || self->Missing(weapon->Grade()) < 1) return;
		self->SeleteWeapons.push_back(weapon);
		self->InitCenter();
		self->InitRightProp();
	});
}

/// Fills what is empty, but leaves locked and worn weapons alone.
void ArcaneWeaponPanel_Synthesis::OnClickOneKey() {
	constexpr int NothingSuitable = 781; // a text
	size_t before = SeleteWeapons.size();
	// Missing counts the selection anew for each candidate, so adding stops at the right number.
	// If three are needed and one was picked by hand, that one is skipped and two more are taken.
	for (int quality = 1; quality < Legendary; quality++)
		for (auto &weapon : Store().FilterWeapons(SeleteType, {quality}, {}, false))
			if (Missing(quality) > 0 && !std::ranges::count(SeleteWeapons, weapon)) SeleteWeapons.push_back(weapon);
	// If nothing was added, either all slots were filled already or the stock has no fitting
	// weapon, and the message tells which.
	if (SeleteWeapons.size() == before) return Toast(IsFull() ? Words::Enough : NothingSuitable);
	InitCenter();
	InitRightProp();
}

void ArcaneWeaponPanel_Synthesis::InitCenter() {
	constexpr int BeforeFirst = 3646;
	auto counts = ArcaneWeaponManager::SetQualityCount(LeftSeletedQuality);
	// Slots are numbered on across the qualities. With counts of 2 and 1, slots 1 and 2 take
	// quality 1, slot 3 takes quality 2, and 4 and 5 are hidden below.
	int slot = 1;
	for (int quality = 1; quality <= int(counts.size()); quality++) {
		auto next = SeleteWeapons.begin();
		for (int i = 0; i < counts[size_t(quality - 1)]; i++, slot++) {
			// The search goes on from behind the last weapon found, so no weapon appears in two
			// slots.
			next = std::find_if(next, SeleteWeapons.end(), [=](auto &weapon) { return weapon->Grade() == quality; });
			NodeRef place = At("Center/Cost/" + AsText(slot));
			place->Show(true);
			place->Find<Image>("Image")->sprite =
			    next == SeleteWeapons.end() ? LoadSprite::GetCommen("Null_" + AsText(quality)) : (*next)->GetSprte();
			// At the end the iterator must stay put, and the remaining slots of this quality show
			// the empty picture.
			if (next != SeleteWeapons.end()) ++next;
			place->Find<Button>("Image")->click.Set([this, quality] { OnClickRightBtn(quality); });
		}
	}
	for (; slot <= Slots; slot++) At("Center/Cost/" + AsText(slot))->Show(false);
	Find<CostList>("Center/Material")->Show(ArcaneWeaponManager::SynthesisMaterials(LeftSeletedQuality));
	SetText("Center/Switch/Text", Word(BeforeFirst + SeleteType));
	// Materials play no part in how the button looks; OnClickSynthesis checks them on the tap.
	ShowAsReady(At("Center/Synthesis"), IsFull() && !LacksTarget());
}

void ArcaneWeaponPanel_Synthesis::OnClickSynthesis() {
	// Question and NoTarget follow from Empty as 3710 and 3711.
	enum { Empty = 3709, Question, NoTarget, SomeAreKept = 6401, SomeAreInWork = 20580 };
	if (!IsFull()) return Toast(Empty);
	if (!ArcaneWeaponManager::SynthesisMaterials(LeftSeletedQuality).AreMet()) return Toast(Costs::NotEnough);
	if (LacksTarget()) return Toast(NoTarget);
	bool areKept = std::ranges::any_of(
	    SeleteWeapons, [](auto &weapon) { return weapon->IsLock || Store().EquipIsWear(*weapon); });
	bool areInWork = std::ranges::any_of(SeleteWeapons, [](auto &weapon) { return weapon->IsBeingRefined(); });
	// Only the lowest target goes ahead unasked, and then only if no ingredient is locked, worn or
	// being refined. In other cases the question gets a red line for each of these reasons that
	// applies.
	if (LeftSeletedQuality == 2 && !areInWork && !areKept) return Synthsis();
	std::string text = Word(Question);
	if (areKept) text += "\n" + InRed(Word(SomeAreKept));
	if (areInWork) text += "\n" + InRed(Word(SomeAreInWork));
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Note), text, [self = Ref(this)] {
			if (self) self->Synthsis();
		});
}

void ArcaneWeaponPanel_Synthesis::Synthsis() {
	// The target id is passed for legendary alone, because an earlier choice can still be stored
	// when another quality is selected.
	auto made = ArcaneWeaponManager::Synthesis(SeleteType, LeftSeletedQuality,
	                                           LeftSeletedQuality == Legendary ? SeleteTargetID : 0, SeleteWeapons);
	// Without a result the selection is kept, so the player can try again.
	if (!made) return Toast(Costs::NotEnough);
	SeleteWeapons.clear();
	if (ArcaneWeaponPanel::Me)
		ArcaneWeaponPanel::Me->AnimationPlay([self = Ref(this), made] {
			// The new weapon is shown even if this page has gone in the meantime; just the redraw
			// needs it.
			ArcaneWeaponInfoPanel::Show(made, ArcaneWeaponPanel::ModeEnum::InformationDisplay);
			if (self) self->InitCenter(), self->InitRightProp();
		});
}

} // namespace Entry
