#pragma once

#include "game/world/places/PlacePanel.h"

namespace CSV {
class instance_chapter_def;
}

/// What a chapter under its fog still waits for, and the question whether to open it.
class ChapterOpenPanel : public PlaceDialog<ChapterOpenPanel> {
public:
	void Init(int chapterID);

	void Created() override;
	void Frame() override;

private:
	void SetTime();
	void InitOpenCondition();
	void InitMaterial();
	void OnClickOpen();
	void OnClickConfirmed_TrueBtn();
	void OnClickHelpBtn();

	const CSV::instance_chapter_def *chapter = nullptr;
};
