#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/app/NotYet.h"

/// Tells the story of a chapter.
class ChapterScenarioPanel : public Panel {
public:
	static inline Global<Ref<ChapterScenarioPanel>> Me;

	void Init(int chapterID) { NotYet(); }
};
