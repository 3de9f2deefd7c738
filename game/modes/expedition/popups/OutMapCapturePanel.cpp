/*
 * Presents a pet that was just caught, with picture, name and stars, and goes on with the caller's
 * action when either button closes it.
 */
#include "game/modes/expedition/OutMapCapturePanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/pets/widgets/PetCell.h"
#include "game/units/Pet.h"
#include "tables/pet_def.h"

COMPONENT_NAME(OutMapCapturePanel)

void OutMapCapturePanel::Created() {
	for (const char *way : {"Ret", "True"}) OnClick(way, &OutMapCapturePanel::OnClose);
	SetText("True/Text", Word(Words::Confirm));
}

void OutMapCapturePanel::Init(const Pet &pet, std::function<void()> after) {
	constexpr int NewCompanion = 1492, FollowsYou = 6901;
	callback = std::move(after);
	SetText("Title", Word(Words::Caught));
	SetText("T1", Word(NewCompanion));
	auto *kind = CSV::pet_def::Get(pet.ID);
	// The action is stored by now, so closing still goes on when the pet has no row.
	if (!kind) return;
	std::string name = DescFormat::GetDesc(kind->pet_name());
	Find<Image>("Image")->sprite = LoadSprite::GetUnitPicture(kind->res_id());
	SetText("Name", name);
	ShowStars(At("Stars"), kind->star_level());
	SetText("Hint", Format(Word(FollowsYou), name));
}

void OutMapCapturePanel::OnClose() {
	// Taken out before the panel closes, the action no longer depends on it and cannot run twice.
	auto after = std::exchange(callback, {});
	LoadPanel::ClosePanel(node);
	if (after) after();
}
