/*
 * Steps through newly opened pages: Init shows the first, AddShareID queues more, and the return
 * button moves on until the queue is empty.
 */
#include "game/shop/sharing/SharePopupPanel.h"

#include "game/save/GameInfoData.h"
#include "game/shop/sharing/ShareMassage.h"
#include "game/ui/Toast.h"
#include "tables/game_share.h"

COMPONENT_NAME(SharePopupPanel)

static constexpr int KeptInTheAlbum = 2258; // a text

static bool &MayPopUp() { return GameInfoData::Me->shareMassage->IsCanPopupUI; }

void SharePopupPanel::Created() {
	SharePage::Created();
	OnClick("Ret", &SharePopupPanel::OnClose);
	OnClick("Down/ClickBox", &SharePopupPanel::OnClickBox);
	ShowTick();
}

void SharePopupPanel::Init(int ShareID) {
	ShowPage(CSV::game_share::Get(ShareID));
	SetText("Desc", page ? DescFormat::GetDesc(page->desc()) : "");
}

// The tick means that popups are unwanted, hence the reversed flag.
void SharePopupPanel::ShowTick() { At("Down/ClickBox/Image")->Show(!MayPopUp()); }

void SharePopupPanel::OnClickBox() {
	MayPopUp() = !MayPopUp();
	ShowTick();
}

// Closes only when no page waits; otherwise the same panel is filled with the next one, in the
// order of arrival.
void SharePopupPanel::OnClose() {
	if (ShareIDList.empty()) {
		LoadPanel::ClosePanel(node);
		return Toast(KeptInTheAlbum);
	}
	Init(ShareIDList.front());
	ShareIDList.pop_front();
}
