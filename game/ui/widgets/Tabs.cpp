#include "game/ui/widgets/Tabs.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/media/LoadSprite.h"

void ShowAsTab(NodeRef button, bool isActive) {
	button->Find<Image>("")->sprite = LoadSprite::GetCommen(isActive ? "Btn_2" : "Btn_1");
	button->Find<Text>("Text")->color = isActive ? Color() : Text().color;
}
