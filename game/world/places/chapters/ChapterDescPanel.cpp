/*
 * Fills in a chapter's title and description, and closes at once when the table has no such row.
 */
#include "game/world/places/chapters/ChapterDescPanel.h"

#include "tables/instance_chapter_def.h"

COMPONENT_NAME(ChapterDescPanel)

void ChapterDescPanel::Init(int chapterID) {
	auto *chapter = CSV::instance_chapter_def::Get(chapterID);
	if (!chapter) return Close();
	SetDesc("Title", chapter->chapter_name());
	SetDesc("Desc", chapter->chapter_desc());
}
