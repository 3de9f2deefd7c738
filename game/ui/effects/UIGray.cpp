/*
 * Puts a material of its own on the node's image and hands it GrayPara in every frame.
 */
#include "game/ui/effects/UIGray.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"

COMPONENT_NAME(UIGray)

void UIGray::FirstFrame() {
	mat = std::make_shared<Material>(Material{"Unlit/GrayShader"});
	node->Find<Image>("")->material = mat;
	Frame();
}

void UIGray::Frame() { mat->values["_GrayPara"] = GrayPara; }
