/*
 * Lets the player unlock and fit the month card's fight skills, working directly on the lists of
 * the present game's `MonthCardManager` without a copy of its own. Created first brings those
 * lists into shape, then makes the cells, named by skill or slot number so that later paths find
 * them. Clicks that change something end in Refresh, which redraws the panel from the lists. Frame
 * adds a redraw when the card starts or ends.
 */
#include "game/shop/cards/MonthCardSkillPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/net/requests/HttpRequest.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/group_skill_passivity_def.h"

COMPONENT_NAME(MonthCardSkillPanel)

namespace {

// Ids of texts. Names without a number count on from the one before, so NoUnlockLeft is 3251,
// KnowsAll 3258 and AboutSkills 3259; keep the order.
enum { Fit = 7002, SlotsFull = 3250, NoUnlockLeft, CanLearn = 3257, KnowsAll, AboutSkills, SkillNeedsCard = 3360 };
constexpr int SkillIDs[] = {101, 102, 103, 104, 105}, SlotCount = 3;

std::vector<int> &Unlocked() { return MonthCardManager::Present().UnLockSkillIDs; }
std::vector<int> &Slots() { return MonthCardManager::Present().MonthCardSkillIDs; }
bool IsUnlocked(int skill) { return Util::ArrayContain(Unlocked(), skill); }
bool IsFitted(int skill) { return Util::ArrayContain(Slots(), skill); }
int UnlocksLeft() { return *MonthCardManager::MonthCardBuyTimes - int(Unlocked().size()); }

void ShowSkill(NodeRef place, int skill) {
	auto *row = CSV::group_skill_passivity_def::Find(skill);
	auto icon = place->Find<Image>("Icon");
	icon->sprite = row ? LoadSprite::GetNewFightSkillIcon(row->buff_res()) : nullptr;
	icon->node->Show(icon->sprite != nullptr);
}

} // namespace

void MonthCardSkillPanel::CheckUnLockSkill() {
	// Unlocks are appended, so the cut takes the latest: two months and 101, 104, 102 leave 101
	// and 104. Before the service has told the number of months, nothing is cut.
	if (*MonthCardManager::IsKnown && UnlocksLeft() < 0) Unlocked().resize(*MonthCardManager::MonthCardBuyTimes);
	// Erasing moves later slots forward and the resize fills up with 0: when 103 is lost, 103, 0,
	// 104 becomes 0, 104, 0.
	std::erase_if(Slots(), [](int skill) { return skill != 0 && !IsUnlocked(skill); });
	Slots().resize(SlotCount);
}

void MonthCardSkillPanel::Created() {
	// Must come before Refresh, which reads three slots without checking the size.
	CheckUnLockSkill();
	chosenSkill = SkillIDs[0];
	for (int skill : SkillIDs) {
		NodeRef button = ItemCells::Add(At("Skills/Skill"), AsText(skill));
		NodeRef choice = ItemCells::Add(At("Choose/Skill"), AsText(skill));
		ShowSkill(button, skill);
		ShowSkill(choice, skill);
		button->Get<Button>()->click.Set([this, skill] {
			chosenSkill = skill;
			Refresh();
		});
		choice->Get<Button>()->click.Set([this, skill] { Choose(skill); });
	}
	for (int slot = 0; slot < SlotCount; slot++)
		ItemCells::Add(At("Slots/Skill"), AsText(slot))->Get<Button>()->click.Set([this, slot] { OnClickSlot(slot); });
	OnClick("Choose/BG", [this] {
		At("Choose")->Show(false);
		Refresh();
	});
	OnClick("Action", &MonthCardSkillPanel::OnClickAction);
	OnClick("Ret", [] { LoadPanel::ClosePanel("MonthCardSkillPanel"); });
	OnClick("Help", [] {
		if (auto help = Open<LongHintPanel>()) help->Init(Word(Words::Note), Word(AboutSkills));
	});
	Refresh();
}

/// The service may tell of the card late, and its last day ends.
void MonthCardSkillPanel::Frame() {
	if (hasCard != *MonthCardManager::IsBuyMonthCard) Refresh();
}

void MonthCardSkillPanel::Refresh() {
	bool hasChoice = false;
	for (int skill : SkillIDs) {
		At(Format("Skills/{0}/Lock", skill))->Show(!IsUnlocked(skill));
		At(Format("Skills/{0}/Chosen", skill))->Show(skill == chosenSkill);
		// Only free skills are offered, so that none gets into two slots.
		bool isFree = IsUnlocked(skill) && !IsFitted(skill);
		At(Format("Choose/{0}", skill))->Show(isFree);
		hasChoice |= isFree;
	}
	At("Choose/Null")->Show(!hasChoice);
	if (auto *row = CSV::group_skill_passivity_def::Find(chosenSkill))
		SetText("Desc", DescFormat::GetDesc(row->name()) + "\n" + DescFormat::GetDesc(row->desc()));
	InitSkillSlot();
	InitButton();
}

void MonthCardSkillPanel::InitSkillSlot() {
	for (int slot = 0; slot < SlotCount; slot++) {
		NodeRef place = At(Format("Slots/{0}", slot));
		ShowSkill(place, Slots()[slot]);
		place->At("Chosen")->Show(At("Choose")->Shown() && slot == ClickSlotIndex);
	}
}

void MonthCardSkillPanel::InitButton() {
	hasCard = *MonthCardManager::IsBuyMonthCard;
	bool knowsAll = Unlocked().size() >= std::size(SkillIDs);
	At("Action")->Show(hasCard);
	std::string why = NetServices::HttpRequest::WhyUnknown();
	SetText("Hint", hasCard ? "" : why.empty() ? Word(SkillNeedsCard) : why);
	// With seven months and three skills unlocked, four unlocks are left but only two skills, so
	// the counter says 2.
	int unknown = int(std::size(SkillIDs)) - int(Unlocked().size());
	SetText("Counter", !hasCard   ? ""
	                   : knowsAll ? Word(KnowsAll)
	                              : Format(Word(CanLearn), std::min(UnlocksLeft(), unknown)));
	SetText("Action/Text", Word(!IsUnlocked(chosenSkill) ? Words::Unlock
	                            : IsFitted(chosenSkill)  ? Words::TakeOff
	                                                     : Fit));
	// An empty slot holds 0, so IsFitted(0) asks whether there is one.
	bool hasRoom = IsFitted(chosenSkill) || IsFitted(0);
	ShowAsReady(At("Action"), IsUnlocked(chosenSkill) ? hasRoom : UnlocksLeft() > 0);
}

void MonthCardSkillPanel::OnClickAction() {
	if (!IsUnlocked(chosenSkill)) {
		if (UnlocksLeft() < 1) return Toast(NoUnlockLeft);
		Unlocked().push_back(chosenSkill);
	} else if (IsFitted(chosenSkill)) {
		// Leaves 0 in its place, so that the other skills keep their slots.
		std::ranges::replace(Slots(), chosenSkill, 0);
	} else {
		auto empty = std::ranges::find(Slots(), 0);
		if (empty == Slots().end()) return Toast(SlotsFull);
		*empty = chosenSkill;
	}
	Refresh();
}

void MonthCardSkillPanel::OnClickSlot(int index) {
	ClickSlotIndex = index;
	if (Slots()[index] > 0) chosenSkill = Slots()[index];
	// Shown before Refresh, because InitSkillSlot marks the clicked slot only while the choice is
	// open.
	At("Choose")->Show(true);
	Refresh();
}

// Replaces whatever the slot held; Refresh then offers that skill again, and the choice stays
// open.
void MonthCardSkillPanel::Choose(int skill) {
	Slots()[ClickSlotIndex] = chosenSkill = skill;
	Refresh();
}
