#pragma once

#include "game/save/Records.h"

namespace CSV {
class device_def;
}
struct Sprite;

/// The skins and decorations in use; 0 for none.
struct SkinInfo {
	int HeroSkinID = 0, HeroHeadFrameID = 0, HomeSkinID = 0, BedSkin = 0, CrystalSkin = 0;

	/// The hero in full, in the skin that he wears.
	static const Sprite *HeroPicture();
	/// His number, behind that of his skin if he wears one: the name of his pictures.
	static std::string Figure();
	/// The same without the tools of his trade.
	static const Sprite *FightingPicture();
	/// A building that stands, decorated as the player likes it.
	static const Sprite *PictureOf(const CSV::device_def &building);

	SAVED(HeroSkinID, HeroHeadFrameID, HomeSkinID, BedSkin, CrystalSkin)
};
