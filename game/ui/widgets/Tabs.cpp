/*
 * Shows a button's state by swapping its image and, for tabs, its letter colour.
 */
#include "game/ui/widgets/Tabs.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

void ShowAsTab(NodeRef button, bool isActive) {
	button->Find<Image>("")->Show(isActive ? "Theme/MainButton" : "Theme/SecondButton");
	button->Find<Text>("Text")->color = isActive ? Color() : Text().color;
}

void ShowAsReady(NodeRef button, bool isReady) {
	constexpr std::string_view Grey = "Disabled";
	auto image = button->Find<Image>("");
	if (!image->sprite) return;
	std::string look = image->sprite->name;
	// The ending goes first, so greying a grey button twice does not append it twice.
	if (look.ends_with(Grey)) look.resize(look.size() - Grey.size());
	image->Show(isReady ? look : look.append(Grey));
}
