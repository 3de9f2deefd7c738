/*
 * Shows the diary's pages in one scroll view, with a heading that follows the scrolling. Created
 * sets up the pages of every row of record_def once, and whether a page is found is read at that
 * moment and kept by its click handler. A found page opens the reader, a gap only a toast.
 */
#include "game/world/places/DebrisPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/world/elements/notices/DebrisInfoPanel.h"
#include "tables/record_def.h"

COMPONENT_NAME(DebrisPanel)
SCREEN(DebrisPanel, .world = Screen::SlowAsMenu)

static constexpr int NotFoundYet = 203;

void DebrisPanel::Created() {
	ClosesOn({"Button", "Ret"});
	// The first half, up to and including 0.5, belongs to row 1 and the rest to row 2.
	Find<Scroll>("Scroll View")->moved.Add([this](Vec2 position) { ShowPart(position.x > 0.5f ? 2 : 1); });
	ShowPart(1);
	for (const auto &part : CSV::record_def::ms_table) ShowPages(part.id(), part.record_unit_include());
}

void DebrisPanel::ShowPart(int row) {
	if (auto *part = CSV::record_def::Find(row)) SetDesc("SecondTitle/Text", part->record_unit_name());
}

void DebrisPanel::ShowPages(int row, CSV::Ints pages) {
	for (int page : pages) {
		std::string path = Format("Scroll View/Viewport/Content/{0}/{1}", row, page);
		// A page of the table for which the layout has no node is passed over.
		if (!node->Child(path)) continue;
		bool isFound = Util::ArrayContain(PlayerData::Me->VolumeIDList, page);
		// Page 12 uses the picture "12" when it is found and "12_1" while it is a gap.
		SetPicture(path, LoadSprite::GetStoryDebris(AsText(page) + (isFound ? "" : "_1")));
		OnClick(path, [page, isFound] {
			if (!isFound) return Toast(NotFoundYet);
			if (auto reader = Open<DebrisInfoPanel>()) reader->Init(page, {});
		});
	}
}
