/*
 * Draws one cell for each row of the assist table, with the attack and defence that the assistants
 * add. Show builds the strip from nothing each time, and a tap asks again whether the slot is
 * open, then leads to the pet list or to the hint.
 */
#include "game/pets/house/assist/AssistSlots.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/pets/house/assist/AssistAddInfoPanel.h"
#include "game/pets/house/assist/UnLockHintPanel.h"
#include "game/pets/widgets/PetStrip.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/units/PetData.h"
#include "tables/pet_array_def.h"

COMPONENT_NAME(AssistSlots)

namespace {
enum : int { SlotsTitle = 1439, BonusTitle = 1440 };
}

static bool IsOpen(const CSV::pet_array_def &slot) {
	return Util::ArrayContain(PetData::GetUnLockPetAssistID(), slot.id());
}

static void OnClickAssistPetIcon(const CSV::pet_array_def &slot) {
	if (IsOpen(slot)) {
		if (auto list = Open<BuddyCabinListPanel>()) list->Init(IntoBuddyCabinListPanelType::伙伴助阵, slot.id());
		return;
	}
	std::string condition;
	// The description comes in pieces, which are translated one by one and joined without a
	// separator.
	for (std::string_view piece : slot.unlock_desc()) condition += DescFormat::GetDesc(piece);
	if (auto hint = Open<UnLockHintPanel>()) hint->Init(condition);
}

void AssistSlots::Created() {
	SetText("SlotsTitle", Word(SlotsTitle));
	SetText("BonusTitle", Word(BonusTitle));
	OnClick("InfoBtn", [] { Open<AssistAddInfoPanel>(); });
}

void AssistSlots::Show() {
	SetText("Attack", Word(PetWords::AttackIs) + "+" + AsText(PetData::GetAssistFightingAtt()));
	SetText("Defence", Word(PetWords::DefenceIs) + "+" + AsText(PetData::GetAssistFightingDefend()));
	auto assistants = PetData::GetAssistPetProjection();
	auto strip = Find<PetStrip>("Slots");
	// Show runs again on every redraw of its owner, and without this the cells would pile up.
	strip->Clear();
	for (const auto &slot : CSV::pet_array_def::ms_table) {
		auto cell = strip->Add();
		cell->node->name = AsText(slot.id());
		// Assistants are keyed by the slot number as text. An entry whose pet has ID 0 counts as
		// an empty slot, as a missing one does.
		auto *pet = assistants.Find(AsText(slot.id()));
		// The lock is tested first, so a locked slot shows it even if a pet is entered there.
		if (!IsOpen(slot))
			cell->ShowOther(LoadSprite::GetCommen("IconLock"), "", Word(Words::Locked));
		else if (pet && (*pet)->ID > 0)
			cell->Show(**pet);
		else
			cell->ShowEmpty();
		// The reference is to the table row and not to a local copy, so it outlasts the loop.
		cell->OnTap([&slot] { OnClickAssistPetIcon(slot); });
	}
}
