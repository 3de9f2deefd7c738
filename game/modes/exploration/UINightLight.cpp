/*
 * Hands a mask shader the fade and the hero's place each frame, so that the light follows him over
 * the darkened map. FirstFrame makes the material and must come before Frame, which uses it
 * unchecked.
 */
#include "game/modes/exploration/UINightLight.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/exploration/MapController.h"
#include "game/modes/exploration/RoleController.h"

COMPONENT_NAME(UINightLight)

void UINightLight::FirstFrame() {
	mat = std::make_shared<Material>(Material{"mask shader"});
	if (const Sprite *mask = LoadSprite::GetCommen("NightLight")) mat->values["_Mask"] = mask->texture;
	node->Find<Image>("")->material = mat;
	Frame();
}

void UINightLight::Frame() {
	mat->values["_Cutoff"] = Alpha;
	SetTextureOffset();
}

void UINightLight::SetTextureOffset() {
	NodeRef map = node->Parent() ? node->Parent()->Parent() : NodeRef();
	auto controller = map ? map->Get<NewMap_2::MapController>() : Ref<NewMap_2::MapController>();
	if (!controller || !NewMap_2::RoleController::Me) return;
	Vec2 size = controller->GetMapSize(), hero = NewMap_2::RoleController::Me->GetDownLocalPosition();
	// A share of the map, negated: x 300 on a width of 1200 gives -0.25. The check keeps out a
	// division by zero.
	if (size.x > 0 && size.y > 0) mat->offsets["_Mask"] = {-hero.x / size.x, -hero.y / size.y};
}
