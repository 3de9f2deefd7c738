/*
 * Shows a picture at a chosen size and may start a story with it.
 */
#include "game/world/elements/notices/PicViewPanel.h"

#include "game/app/media/LoadSprite.h"
#include "game/world/elements/MapElementModule.h"

COMPONENT_NAME(PicViewPanel)

static constexpr Art Display{"PartRespond/PictureDisplay"};

void PicViewPanel::Created() {
	OnClick("BG", [this] {
		// While the story's panel is active, a tap on the background does not take the picture
		// away.
		if (!LoadPanel::PanelIsActive("HintPlotPanel")) LoadPanel::ClosePanel(node);
	});
}

void PicViewPanel::Init(int resID, int plotID, float size) {
	constexpr float AboveStory = 108;
	auto picture = Find<Image>("Image");
	picture->sprite = Display(resID);
	picture->NativeSize();
	picture->node->scale = {size, size, 1};
	// A story needs room below, so the picture moves up by 108.
	picture->node->SetLocalPos({0, plotID != 0 ? AboveStory : 0});
	if (plotID != 0) MapElementModule::Tell(plotID);
}
