/*
 * Shows a found page of the record table and notes it as read in the save. An unknown id takes the
 * same way out as a tap, so the opener's action runs even if there was nothing to show.
 */
#include "game/world/elements/notices/DebrisInfoPanel.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/save/PlayerData.h"
#include "game/ui/PutAside.h"
#include "tables/record_content_def.h"

#include <algorithm>

COMPONENT_NAME(DebrisInfoPanel)
static const PutAside::Notice keptPages("DebrisInfoPanel");

static bool IsWholeStoryRead() {
	return std::ranges::all_of(CSV::record_content_def::ms_table, [](auto &page) {
		return Util::ArrayContain(PlayerData::Me->VolumeIDList, page.id());
	});
}

void DebrisInfoPanel::Created() {
	node->Find<Button>("")->click.Add([this] { OnClickClose(); });
}

void DebrisInfoPanel::Init(int DebrisID, std::function<void()> action) {
	callBack = std::move(action);
	auto *page = CSV::record_content_def::Get(DebrisID);
	if (!page) return OnClickClose();
	SetText("Title", DescFormat::GetDesc(page->record_name()));
	SetText("Desc", DescFormat::GetDesc(page->record_desc()));
	auto &read = PlayerData::Me->VolumeIDList;
	// Each id is kept once. This has to come before the hint, or the last page would still say
	// that there are more.
	if (!Util::ArrayContain(read, DebrisID)) read.push_back(DebrisID);
	constexpr int MoreOutThere = 365;
	SetText("Hint", IsWholeStoryRead() ? "" : Word(MoreOutThere));
}

void DebrisInfoPanel::OnClickClose() {
	LoadPanel::ClosePanel(node);
	// Emptied before the call, so that closing twice does not run the action twice.
	if (auto action = std::exchange(callBack, {})) action();
}
