/*
 * Fills the parts of a cell's layout from a pet, a species or any other picture. Each way of
 * showing something goes through ShowOther first, which writes picture, name and caption and hides
 * the stars and marks, so nothing of an earlier content stays behind when a cell serves again; the
 * callers then switch on what applies. Selection, blinking and the tap handler are set apart from
 * this, and Frame moves the icon's opacity while blinking is on.
 */
#include "game/pets/widgets/PetCell.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"

COMPONENT_NAME(PetCell)

namespace {

constexpr const char *Secret = "???????";

} // namespace

void ShowPetIcon(NodeRef picture, const Pet &pet) {
	auto icon = picture->Find<Image>("");
	icon->sprite = LoadSprite::GetMaterialSprite(PropType::Pet, pet.ID);
	icon->color = PetData::GetPetColor(pet.awakenLv);
}

void ShowStars(NodeRef stars, int count) {
	// Stars from `count` on are hidden, so 0 hides the whole row and a count above the number of
	// children shows them all.
	for (int i = 0; i < stars->Count(); i++) stars->Child(i)->Show(i < count);
}

void ShowRace(NodeRef picture, int petID) {
	const Sprite *sign = LoadSprite::GetPetRaceIcon(PetData::GetPetRaceID(petID));
	picture->Find<Image>("")->sprite = sign;
	picture->Show(sign);
}

void PetCell::ShowOther(const Sprite *picture, std::string name, std::string caption, Color tint) {
	auto icon = Find<Image>("Icon");
	icon->sprite = picture;
	icon->color = tint;
	SetText("Name", std::move(name));
	SetCaption(std::move(caption));
	ShowStars(At("Stars"), 0);
	for (const char *mark : {"Add", "Race", "Duty", "Lock", "Tags/Campaign", "Tags/Outing"}) At(mark)->Show(false);
}

void PetCell::Show(const Pet &pet, const std::vector<PetProjectionType> &fighting) {
	// This has to come first, since it hides the stars and marks that the lines below show again.
	// The empty picture is replaced by ShowPetIcon, which also sets the colour of the awakening.
	ShowOther(nullptr, PropModule::GetPropName(PropType::Pet, pet.ID),
	          Word(PetWords::LevelIs) + AsText(pet.StarStrengthenLV));
	ShowPetIcon(At("Icon"), pet);
	ShowRace(At("Race"), pet.ID);
	ShowStars(At("Stars"), pet.StarLv);
	At("Lock")->Show(pet.IsLock);
	ShowDuties(pet, fighting);
}

void PetCell::ShowDuties(const Pet &pet, const std::vector<PetProjectionType> &fighting) {
	using enum PetProjectionType;
	auto serves = [&](PetProjectionType type) { return pet.ProjectionDataDic->Contains(KeyOf(type)); };
	// One sign has to do for three kinds of duty, so the first match wins: a pet that is both in
	// one of the `fighting` line-ups and in 助战 gets the fighter's sign. The two tags below are
	// independent of it and can both be lit.
	const char *duty = std::ranges::any_of(fighting, serves) ? "PetFignt"
	                   : serves(助战)                        ? "PetAssist"
	                   : serves(家园防守)                    ? "HomePet"
	                                                         : nullptr;
	At("Duty")->Show(duty);
	if (duty) Find<Image>("Duty")->sprite = LoadSprite::GetCommen(duty);
	At("Tags/Campaign")->Show(serves(航海日志));
	At("Tags/Outing")->Show(serves(外出布阵));
}

void PetCell::ShowSpecies(const CSV::pet_def &species) {
	// Returning here leaves the race and the stars hidden as ShowOther left them, so they give no
	// hint about the secret species.
	if (PetData::IsSecret(species)) return ShowOther(LoadSprite::GetCommen("IconLock"), Secret, Secret);
	ShowOther(LoadSprite::GetUnitIcon(species.res_id()), DescFormat::GetDesc(species.pet_name()), "");
	ShowRace(At("Race"), species.id());
	ShowStars(At("Stars"), species.star_level());
	At("Lock")->Show(!PetData::IsSpeciesOpen(species));
}

void PetCell::ShowEmpty() { ShowOther(LoadSprite::GetCommen("Choose"), "", ""); }

void PetCell::ShowWanted(const Sprite *picture, Color tint) {
	ShowOther(picture, "", "", tint);
	At("Add")->Show(true);
}

void PetCell::SetCaption(std::string caption) { SetText("Text", std::move(caption)); }

void PetCell::Select(bool on) { Find<Image>("")->sprite = LoadSprite::GetCommen(on ? "ShopClick_2" : "ShopClick_1"); }

void PetCell::OnTap(std::function<void()> handler) { Find<Button>("")->click.Set(std::move(handler)); }

void PetCell::Blink(bool on) {
	// The fade may have stopped halfway, so the icon gets its full opacity back. A cell that was
	// not blinking keeps the opacity of its tint.
	if (blinks && !on) Find<Image>("Icon")->color.a = 1;
	blinks = on;
}

void PetCell::Frame() {
	if (!blinks) return;
	float &alpha = Find<Image>("Icon")->color.a;
	// At the default speed of 0.5 the way from 1 to 0 takes two seconds, and a full blink four.
	alpha = MoveTowards(alpha, fades ? 0.0f : 1.0f, speed * Clock::Step());
	// Turns round only at the ends: at 0 the next target is 1, at 1 it is 0. Anywhere between, the
	// direction stays.
	if (alpha == 0 || alpha == 1) fades = alpha == 1;
}
