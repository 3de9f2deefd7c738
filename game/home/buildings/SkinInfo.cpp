/*
 * Chooses the pictures of the hero and of the buildings by the skins in use, falling back to the
 * plain picture where no skin is worn.
 */
#include "game/home/buildings/SkinInfo.h"

#include "engine/base/Texts.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "tables/device_def.h"

const Sprite *SkinInfo::HeroPicture() {
	int role = PlayerData::GetHero()->ID, skin = PlayerData::Me->THisSkinInfo->HeroSkinID;
	// Skin 3 on hero 2 gives the name "3-2"; Figure builds the same name, so the two have to
	// change together.
	return skin ? LoadSprite::GetRoleSkin(Format("{0}-{1}", skin, role)) : LoadSprite::GetRoleBody(role);
}

std::string SkinInfo::Figure() {
	int role = PlayerData::GetHero()->ID, skin = PlayerData::Me->THisSkinInfo->HeroSkinID;
	return skin ? Format("{0}-{1}", skin, role) : AsText(role);
}

const Sprite *SkinInfo::FightingPicture() {
	static constexpr Art Fighting{"RoleFighting"};
	return Fighting(Figure());
}

const Sprite *SkinInfo::PictureOf(const CSV::device_def &building) {
	// Buildings other than beds count as skin 0 here and so get their plain picture.
	int skin = building.device_type() == DeviceType::Bed ? PlayerData::Me->THisSkinInfo->BedSkin : 0;
	return skin > 0 ? LoadSprite::GetDeviceSkin(Format("{0}_{1}", building.res_id(), skin))
	                : LoadSprite::GetDevice(building.res_id());
}
