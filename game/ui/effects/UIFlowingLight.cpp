/*
 * Gives the node's image a material of its own and copies the fields into it in every frame, so a
 * changed field shows without further calls.
 */
#include "game/ui/effects/UIFlowingLight.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"

COMPONENT_NAME(UIFlowingLight)

void UIFlowingLight::FirstFrame() {
	mat = std::make_shared<Material>(Material{"EffectsShaders/BorderEffect"});
	mat->values["_UseBorderColor"] = 0;
	node->Find<Image>("")->material = mat;
	// Fills in the values at once, so the new material does not wait for them.
	Frame();
}

void UIFlowingLight::Frame() {
	mat->values["_BorderColor"] = BorderColor;
	mat->values["_Length"] = LineLength;
	mat->values["_Speed"] = Speed;
	mat->values["_Size"] = Size;
	mat->values["_Alpha"] = Alpha;
	mat->values["_StartAngle"] = StartAngle;
}
