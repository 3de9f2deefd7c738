#include "game/world/elements/notices/DebrisInfoPanel.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/save/PlayerData.h"
#include "tables/record_content_def.h"

COMPONENT_NAME(DebrisInfoPanel)

void DebrisInfoPanel::Created() {
	constexpr int MoreOutThere = 365;
	SetText("Hint", Word(MoreOutThere));
	node->Find<Button>("")->click.Add([this] { OnClickClose(); });
}

void DebrisInfoPanel::Init(int DebrisID, std::function<void()> action) {
	callBack = std::move(action);
	auto *page = CSV::record_content_def::Get(DebrisID);
	if (!page) return OnClickClose();
	SetText("Title", DescFormat::GetDesc(page->record_name()));
	SetText("Desc", DescFormat::GetDesc(page->record_desc()));
	auto &read = PlayerData::Me->VolumeIDList;
	if (!Util::ArrayContain(read, DebrisID)) read.push_back(DebrisID);
}

void DebrisInfoPanel::OnClickClose() {
	LoadPanel::ClosePanel(node);
	if (auto action = std::exchange(callBack, {})) action();
}
