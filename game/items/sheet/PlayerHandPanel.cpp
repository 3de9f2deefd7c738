/*
 * Shows the hero's round head with the chosen frame over it. ShowIcon renews both whenever it
 * brings the head back, and while the head stays on the screen, LooksPage calls SetHeadFrame
 * through Me after a change.
 */
#include "game/items/sheet/PlayerHandPanel.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/units/HeroInfo.h"

COMPONENT_NAME(PlayerHandPanel)
SCREEN(PlayerHandPanel, .stays = true)

Global<Ref<PlayerHandPanel>> PlayerHandPanel::Me;

void PlayerHandPanel::ShowIcon(bool info) {
	At("Icon")->Show(info);
	if (!info) return;
	ResetIcon();
	SetHeadFrame();
}

void PlayerHandPanel::ResetIcon() {
	Find<Image>("Icon")->sprite = LoadSprite::GetRoleHeadRound(PlayerData::GetHero()->ID);
}

void PlayerHandPanel::SetHeadFrame() {
	constexpr int LargeFrame = 10;
	int frame = PlayerData::Me->THisSkinInfo->HeroHeadFrameID;
	NodeRef image = At("Icon/Image");
	image->Show(frame != 0);
	// An id of 0 means no frame, so the image is hidden and needs no picture.
	if (frame == 0) return;
	Find<Image>("Icon/Image")->sprite = LoadSprite::GetHeadFrame(frame);
	image->SetSize(frame == LargeFrame ? Vec2{57, 57} : Vec2{44, 44});
}
