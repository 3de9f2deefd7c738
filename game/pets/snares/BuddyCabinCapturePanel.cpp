#include "game/pets/snares/BuddyCabinCapturePanel.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Countdown.h"
#include "game/items/PropType.h"
#include "game/items/dialogs/CommonUnLockPanel.h"
#include "game/pets/house/BuddyCabinInfoPanel.h"
#include "game/pets/snares/BuddyCabinSnaresPanel.h"
#include "game/pets/snares/PetSnares.h"
#include "game/pets/snares/SnaresReapedPanel.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "tables/instance_def.h"

COMPONENT_NAME(BuddyCabinCapturePanel)

namespace {

enum : int {
	Empty = 1480,
	Ready = 1481,
	TimeLeft = 1482,
	SetHere = 1483,
	SetInAll = 1484,
	NotReady = 1497,
	NoMoreSnares = 1500,
	TheyStandIn = 17600,
	AllAreSet = 20660
};

bool IsOneLeft() { return SnareSlots::CountSet() < PetSnares::GetSnaresMaxNum(); }

const Sprite *PictureOf(const SnareSlot &slot) {
	if (!slot.IsOpen()) return LoadSprite::GetCommen("IconLock");
	auto snares = SnareSlots::Find(slot.trapID);
	return snares ? LoadSprite::GetMaterialSprite(PropType::Snare, snares->ID) : LoadSprite::GetCommen("Choose");
}

void UseSlot(int trapID) {
	auto snares = SnareSlots::Find(trapID);
	if (!snares) {
		if (!IsOneLeft()) {
			Toast(NoMoreSnares);
			return Toast(Format(Word(TheyStandIn), SnareSlots::PlacesSet()));
		}
		if (auto choice = Open<BuddyCabinSnaresPanel>()) choice->Init(trapID);
	} else if (SnareSlots::IsReady(*snares)) {
		if (auto result = Open<SnaresReapedPanel>()) result->Init(trapID);
	} else {
		Toast(NotReady);
		SnareSlots::OfferSpeedUp(trapID);
	}
}

} // namespace

void BuddyCabinCapturePanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	Uncovered::screens->Add(*this, [this] { InitUp(); });
}

void BuddyCabinCapturePanel::Init(int scene) {
	sceneID = scene;
	slots = SnareSlots::Of(sceneID);
	Util::RemoveChildren(At("Slots"));
	for (size_t i = 0; i < slots.size(); i++) {
		NodeRef cell = Util::CloneObj(At("SlotItem"), At("Slots"));
		cell->name = AsText(int(i));
		cell->Find<Button>("")->click.Add([this, i] { OnClickSnares(i); });
	}
	InitUp();
	InitDown();
}

NodeRef BuddyCabinCapturePanel::CellOf(size_t slot) const { return At("Slots")->At(AsText(int(slot))); }

void BuddyCabinCapturePanel::InitUp() {
	int open = 0, used = 0;
	for (size_t i = 0; i < slots.size(); i++) {
		const SnareSlot &slot = slots[i];
		bool isOpen = slot.IsOpen();
		open += isOpen;
		used += isOpen && SnareSlots::Find(slot.trapID);
		NodeRef cell = CellOf(i);
		cell->Find<Image>("Icon")->sprite = PictureOf(slot);
		cell->Find<Text>("Text")->text = Word(isOpen ? Empty : Words::Locked);
		cell->At("RedPoint")->Show(isOpen ? slot.IsNew() : slot.CanBePaidFor());
	}
	SetText("Here", Word(SetHere) + Format("{0}/{1}", used, open));
	SetText("InAll", Word(SetInAll) + Format("{0}/{1}", SnareSlots::CountSet(), PetSnares::GetSnaresMaxNum()));
	UpdateSnaresTime();
}

void BuddyCabinCapturePanel::UpdateSnaresTime() {
	for (size_t i = 0; i < slots.size(); i++) {
		auto snares = SnareSlots::Find(slots[i].trapID);
		if (!snares) continue;
		double left = SnareSlots::TimeLeft(*snares);
		CellOf(i)->Find<Text>("Text")->text = left <= 0 ? Word(Ready) : Format(Word(TimeLeft), Countdown(left));
	}
}

void BuddyCabinCapturePanel::InitDown() {
	auto *scene = CSV::instance_def::Find(sceneID);
	if (!scene) return;
	BuddyCabinInfoPanel::ListSpecies({scene->pet_list().begin(), scene->pet_list().end()}, At("Item"),
	                                 At("Scroll View/Viewport/Content"));
}

void BuddyCabinCapturePanel::OnClickSnares(size_t index) {
	const SnareSlot &slot = slots[index];
	if (!slot.IsOpen()) return slot.unlockType == SnareSlot::PaidFor ? OfferUnlocking(slot) : Toast(slot.unlockDesc);
	SnareSlots::NoteSeen(slot);
	CellOf(index)->At("RedPoint")->Show(false);
	UseSlot(slot.trapID);
}

void BuddyCabinCapturePanel::OfferUnlocking(const SnareSlot &slot) {
	// The dialog numbers its conditions otherwise than the slots do.
	constexpr int PaysMaterial = 5;
	auto dialog = Open<CommonUnLockPanel>();
	if (!dialog) return;
	std::string desc = slot.unlockDesc + (IsOneLeft() ? "" : "\n" + InRed(Word(AllAreSet)));
	dialog->Init(slot.trapID, PaysMaterial, float(slot.para1), float(slot.para2), float(slot.para3), std::move(desc),
	             [self = Ref(this)](int trapID) {
		             SnareSlots::NoteOpened(trapID);
		             if (self) self->InitUp();
	             });
}
