/*
 * Picks the picture for a museum thing: a sprite made from its res_id, or a drawn flag for a
 * decoration that MuseumFlags has a flag for. Props that are no such thing get their material
 * sprite instead.
 */
#include "game/modes/museum/collection/MuseumPicture.h"

#include "engine/base/Texts.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/museum/flags/FlagPicture.h"
#include "game/modes/museum/flags/MuseumFlag.h"

namespace Museum {

static const Sprite *SpriteOf(const PlaceObject &thing) {
	switch (thing.type) {
	case PlaceType::Decoration: return LoadSprite::GetMuseumPic("Decoration_" + AsText(thing.res_id));
	case PlaceType::Element: return LoadSprite::GetMuseumPic("Element_" + AsText(thing.res_id));
	case PlaceType::ElementPet: return LoadSprite::GetUnitPicture(AsText(thing.res_id));
	}
	return nullptr;
}

void ShowPicture(const Ref<Image> &image, const PlaceObject &thing) {
	ShowPicture(image, thing, thing.type == PlaceType::Decoration ? MuseumFlags::GetFlag(thing.id) : nullptr);
}

void ShowPicture(const Ref<Image> &image, const PlaceObject &thing, const MuseumFlag *flag) {
	// An image that is used again may still have a Flag child from before, so Show is also called
	// with null then.
	if (flag || image->node->Child("Flag")) FlagPicture::Show(image->node, flag);
	image->sprite = flag ? nullptr : SpriteOf(thing);
	image->color = flag ? Color().WithAlpha(0) : Color();
}

void ShowPicture(const Ref<Image> &image, const MuseumProp &prop) {
	auto type = PlaceTypeOf(prop.Type);
	if (auto thing = type ? PlaceObject::Find(*type, prop.ID) : std::nullopt) return ShowPicture(image, *thing);
	image->sprite = LoadSprite::GetMaterialSprite(prop.Type, prop.ID, -1);
	image->color = {};
}

void TintPicture(const Ref<Image> &image, Color color) {
	// While a flag is shown the image itself is transparent; colouring it would make it visible,
	// so the colour goes to the flag.
	NodeRef flag = image->node->Child("Flag");
	if (flag && flag->Shown())
		flag->Get<FlagPicture>()->SetColor(color);
	else
		image->color = color;
}

}
