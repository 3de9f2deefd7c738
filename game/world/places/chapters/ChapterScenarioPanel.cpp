/*
 * Tells a chapter change in up to two pages, the end of the old chapter and the beginning of the
 * new. IsShowAllDesc says whether the last page is up: until then the button turns the page,
 * afterwards it opens the chapter.
 */
#include "game/world/places/chapters/ChapterScenarioPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/world/places/chapters/ChapterOpening.h"
#include "tables/instance_chapter_def.h"

COMPONENT_NAME(ChapterScenarioPanel)

namespace {
enum : int { TheEnd = 1030, TheBeginning = 1031 };
constexpr Art Picture{"Chapter"};
}

void ChapterScenarioPanel::Created() {
	OnClick("Button", [this] { OnClickBtn(); });
}

void ChapterScenarioPanel::Init(int chapterID) {
	OpenChapterID = chapterID;
	IsShowAllDesc = false;
	auto *before = CSV::instance_chapter_def::Find(chapterID - 1);
	// For chapter 3 this looks at row 2. Without that row, or with "0" as its closing text, the
	// story starts at the second page.
	if (!before || before->chapter_out_desc() == "0") return InitStartDesc();
	SetText("Title", DescFormat::GetDesc(before->chapter_name()) + Word(TheEnd));
	SetDesc("Desc", before->chapter_out_desc());
	SetPicture("Picture", Picture(Format("{0}_Out", chapterID - 1)));
}

void ChapterScenarioPanel::InitStartDesc() {
	// Set before the lookup, so the next click moves on even if the row is missing.
	IsShowAllDesc = true;
	auto *chapter = CSV::instance_chapter_def::Get(OpenChapterID);
	if (!chapter) return;
	SetText("Title", DescFormat::GetDesc(chapter->chapter_name()) + Word(TheBeginning));
	SetDesc("Desc", chapter->chapter_in_desc());
	SetPicture("Picture", Picture(Format("{0}_In", OpenChapterID)));
}

void ChapterScenarioPanel::OnClickBtn() {
	if (!IsShowAllDesc) return InitStartDesc();
	Close();
	ChapterOpening::OpenNext();
}
