/*
 * Puts the hero's head and its frame on the portrait, each resized to the picture that it gets.
 */
#include "game/world/mainscreen/buttons/HeroPortrait.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"

void HeroPortrait::InitBtnImage() {
	auto head = Find<Image>("RightDown/Hero");
	head->sprite = LoadSprite::GetRoleHeadSquare(PlayerData::GetHero()->ID);
	head->NativeSize();
}

void HeroPortrait::SetHeroHeadFrame() {
	int frame = PlayerData::Me->THisSkinInfo->HeroHeadFrameID;
	auto image = Find<Image>("RightDown/Hero/Image");
	// Frame 0 stands for no frame: the image is hidden and keeps its old sprite unseen.
	image->node->Show(frame != 0);
	if (frame == 0) return;
	image->sprite = LoadSprite::GetHeadFrame(frame);
	image->NativeSize();
}
