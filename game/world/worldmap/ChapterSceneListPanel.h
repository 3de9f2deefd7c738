#pragma once

#include "game/ui/dialogs/Dialog.h"

namespace CSV {
class instance_def;
}

/// The scenes of an open chapter, up to the first that is not passed: how far each is, how much is done there, and the
/// way to it.
class ChapterSceneListPanel : public Dialog<ChapterSceneListPanel> {
public:
	void Init(int ClickChapter);
	void Created() override;

private:
	void CloneItem(const CSV::instance_def &scene);
	void CloneHintItem(const CSV::instance_def &scene);
	void OnClickGo(int scene);
	void OnClickIcon(int scene);
	Task ScrollTo(float position);

	NodeRef content;
};
