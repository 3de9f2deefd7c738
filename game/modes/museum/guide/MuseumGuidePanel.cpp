#include "game/modes/museum/guide/MuseumGuidePanel.h"

#include "engine/base/Texts.h"
#include "game/modes/museum/Museum.h"
#include "game/ui/widgets/NowScrollItemTips.h"

namespace Museum {

COMPONENT_NAME(MuseumGuidePanel)

void MuseumGuidePanel::Created() {
	Ref<NowScrollItemTips> pages = Find<NowScrollItemTips>("Scroll View");
	pages->getScrollItemTips = [self = Ref(this)](int tips) {
		if (self) self->TipsChange(tips);
	};
	OnClick("Left", [pages] { pages->ClickLift(); });
	OnClick("Right", [pages] { pages->ClickRight(); });
	OnClick("True", &MuseumGuidePanel::OnClose);
	At("True")->Show(false);
	TipsChange(0);
}

void MuseumGuidePanel::TipsChange(int tips) {
	int count = At("Scroll View/Viewport/Content")->Count();
	SetText("Tips", Format("{0} / {1}", tips + 1, count));
	if (tips + 1 < count && !Museum::Instance->finishGuide2) return;
	At("True")->Show(true);
	At("Tips")->Show(false);
}

void MuseumGuidePanel::OnClose() {
	Museum::Instance->finishGuide2 = true;
	LoadPanel::ClosePanel(node);
}

}
