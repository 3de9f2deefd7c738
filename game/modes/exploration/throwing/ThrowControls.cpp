/*
 * Turns touches on the throw pad and its two switches into orders for ThrowingTrajectory and
 * RoleController. A press on the pad starts the aim, dragging sets its direction, and LetGo ends
 * it; the throw itself happens later, in AimLine::Frame, which reads the flags that are left here.
 * A switch opens a ring of items while it is held, the entry under the finger becomes `selected`,
 * and the release makes that the current weapon or arrow. The hero and the trajectory are looked
 * up anew for each event, since either may be absent.
 */
#include "game/modes/exploration/throwing/ThrowControls.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/throwing/ThrowingTrajectory.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace NewMap_2 {

COMPONENT_NAME(ThrowControls)

static constexpr int NoArrows = 13882; // a text

void ThrowControls::Created() {
	// The list is passed as a function, so that each press reads what the hero carries at that
	// moment.
	BindSwitch("SwitchEquip", &ThrowControls::SetCurrentEquip,
	           []() -> const Items & { return RoleController::Me->EquipList; });
	BindSwitch("SwitchArrow", &ThrowControls::SetCurrentArrow,
	           []() -> const Items & { return RoleController::Me->ArrowList; });
	auto cancel = At("Pad/Cancel")->Add<EventTrigger>();
	auto over = [this](bool isOver) {
		// After LetGo this does nothing, so a late exit from "Cancel" cannot take IsCancel back
		// before AimLine::Frame has read it.
		if (!IsClickThrow || !ThrowingTrajectory::Me) return;
		ThrowingTrajectory::Me->IsCancel = isOver;
		Find<Image>("Pad/Cancel")->color.a = isOver ? 0.8f : 0.5f;
	};
	cancel->enter.Add([over](const PointerEvent &) { over(true); });
	cancel->exit.Add([over](const PointerEvent &) { over(false); });
}

void ThrowControls::FirstFrame() {
	if (!RoleController::Me) return;
	auto show = [this] {
		ShowCurrent("SwitchEquip/Icon", RoleController::Me->CurrentEquip);
		ShowCurrent("SwitchArrow/Icon", RoleController::Me->CurrentArrow);
	};
	RoleController::Me->CurrentEquipChanged.Add(*this, show);
	RoleController::Me->CurrentArrowChanged.Add(*this, show);
	// The listeners only tell of later changes, so the present weapon and arrow are drawn once by
	// hand.
	show();
}

void ThrowControls::Frame() { ShowThrowBtn(); }

void ThrowControls::ShowThrowBtn() {
	if (!RoleController::Me) return;
	const RoleController &hero = **RoleController::Me;
	At("Pad")->Show(hero.IsEquipThrow());
	SetText("Pad/Num", AsText(hero.EquipDurable()));
	Find<Image>("Pad/CD")->fill.amount = ThrowingTrajectory::Me ? ThrowingTrajectory::Me->CD() : 0;
	At("SwitchArrow")->Show(hero.IsHandCrossbow());
	// A hand crossbow shows this switch even when it is the only weapon.
	At("SwitchEquip")->Show(hero.EquipList.size() > 1 || hero.IsHandCrossbow());
}

void ThrowControls::ShowCurrent(const char *path, const std::shared_ptr<PropInfo> &item) {
	auto icon = Find<Image>(path);
	icon->sprite = item ? LoadSprite::GetMaterialSprite(item->Type, item->ID) : nullptr;
	// Without an item the icon is made fully transparent as well as losing its sprite.
	icon->color.a = item ? 1 : 0;
}

// Aiming

void ThrowControls::PointerDown(const PointerEvent &event) {
	if (!RoleController::Me || !ThrowingTrajectory::Me || !RoleController::Me->IsEquipThrow()) return;
	if (RoleController::Me->IsHandCrossbow() && RoleController::Me->EquipDurable() < 1) Toast(NoArrows);
	IsClickThrow = true;
	ThrowingTrajectory::Me->direction = {};
	// With nothing left to throw, the knob still moves and the hero still turns, but no line grows
	// and the release throws nothing.
	ThrowingTrajectory::Me->IsCollimation = RoleController::Me->EquipDurable() > 0;
	At("Pad/Cancel")->Show(true);
	// The press counts as a first drag, so the knob and the direction fit the finger before it
	// moves.
	Drag(event);
}

void ThrowControls::DragBegin(const PointerEvent &) {
	// A drag that did not begin with an accepted press is passed on instead of being used here.
	if (!IsClickThrow) Input::PassDrag();
}

void ThrowControls::Drag(const PointerEvent &event) {
	constexpr float Farthest = 100, Middle = 20; // a finger there aims nowhere
	if (!IsClickThrow || !ThrowingTrajectory::Me || !RoleController::Me) return;
	NodeRef knob = At("Pad/Image");
	Vec2 way = (Canvas::ToWorld(event.screen) - At("Pad")->WorldPos()) / Canvas::ToWorldUnits;
	float length = way.Length();
	// The knob stops at the rim: with the finger 250 away, the way is scaled by 100 / 250 and the
	// knob lies 100 from the middle.
	knob->SetLocalPos(length > Farthest ? way * (Farthest / length) : way);
	// Within 20 of the middle the direction is zero, which LetGo takes as a cancel. Beyond that
	// only the angle counts, not how far the finger is pulled.
	ThrowingTrajectory::Me->direction = length > Middle ? way / length : Vec2();
	if (way.x != 0) RoleController::Me->SetRloeOrientation(way.x > 0 ? OrientationEnum::Right : OrientationEnum::Left);
}

void ThrowControls::LetGo(bool throws) {
	// The flag is taken and cleared in one go, so when both PointerUp and Hidden call this, the
	// second call changes nothing.
	if (!std::exchange(IsClickThrow, false)) return;
	At("Pad/Cancel")->Show(false);
	At("Pad/Image")->SetLocalPos({});
	if (!ThrowingTrajectory::Me) return;
	// IsCancel must be set by the time AimLine::Frame next sees IsCollimation false, or the line
	// would be thrown; that frame then resets it.
	if (!throws || ThrowingTrajectory::Me->direction == Vec2()) ThrowingTrajectory::Me->IsCancel = true;
	ThrowingTrajectory::Me->IsCollimation = false;
}

// Weapon and arrow

void ThrowControls::SetCurrentEquip(const std::shared_ptr<PropInfo> &item) {
	RoleController::Me->SetCurrentEquip(item);
}
void ThrowControls::SetCurrentArrow(const std::shared_ptr<PropInfo> &item) {
	RoleController::Me->SetCurrentArrow(item);
}

void ThrowControls::BindSwitch(const char *name, void (ThrowControls::*choose)(const std::shared_ptr<PropInfo> &),
                               const Items &(*all)()) {
	NodeRef ring = At(Format("{0}/List", name));
	auto trigger = At(Format("{0}/Icon", name))->Add<EventTrigger>();
	trigger->down.Add([this, ring, all](const PointerEvent &) {
		pressedAt = Clock::Real();
		if (RoleController::Me) OpenRing(ring, all());
	});
	trigger->up.Add([this, ring, choose, all](const PointerEvent &) {
		constexpr int HoldAndSlide = 13400;
		constexpr double TooShort = 0.4; // to see the ring
		ring->Show(false);
		// Taking `selected` out leaves nothing behind for the next press. With no entry chosen, a
		// tap of 0.3 seconds brings a hint, while a hold of 0.4 seconds or longer just closes the
		// ring.
		if (auto item = std::exchange(selected, nullptr); item && RoleController::Me)
			(this->*choose)(item);
		else if (Clock::Real() - pressedAt < TooShort)
			Toast(all().empty() ? NoArrows : HoldAndSlide);
	});
}

/// One of each kind, from the top round to the left.
void ThrowControls::OpenRing(NodeRef ring, const Items &items) {
	constexpr size_t Places = 8;
	constexpr float Radius = 67, Pale = 0.6f;
	DeleteNoUsePanel::DeleteChild(ring, "");
	ring->Show(true);
	selected = nullptr;
	Items kinds;
	// The first item of each ID stands for its kind, and kinds after the eighth are left out.
	for (const auto &item : items)
		if (kinds.size() < Places && std::ranges::none_of(kinds, [&](auto &kind) { return kind->ID == item->ID; }))
			kinds.push_back(item);
	for (size_t i = 0; i < kinds.size(); i++) {
		// Eight places lie 45 degrees apart: entry 0 at (0, 67), entry 1 at about (-47, 47), entry
		// 2 at (-67, 0). Fewer kinds leave the rest of the ring open.
		float angle = float(i) * std::numbers::pi_v<float> / 4;
		NodeRef entry = PanelUtil::CloneObj(ring->Parent()->At("Item"), ring);
		entry->SetLocalPos({-Radius * std::sin(angle), Radius * std::cos(angle)});
		auto icon = entry->Find<Image>("Icon");
		icon->sprite = LoadSprite::GetMaterialSprite(kinds[i]->Type, kinds[i]->ID);
		icon->color.a = Pale;
		auto trigger = entry->Add<EventTrigger>();
		trigger->enter.Add([this, icon, item = kinds[i]](const PointerEvent &) {
			selected = item;
			icon->color.a = 1;
		});
		trigger->exit.Add([this, icon, item = kinds[i]](const PointerEvent &) {
			// The finger may enter the next entry before the exit from this one arrives, so only
			// its own choice is cleared.
			if (selected == item) selected = nullptr;
			icon->color.a = Pale;
		});
	}
}

} // namespace NewMap_2
