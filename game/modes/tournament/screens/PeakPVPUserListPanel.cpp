/*
 * Fetches the players who are not eliminated and lists them with name and head. Created sends the
 * request behind a loading panel; TakeAnswer fills the list if it succeeded, and otherwise says so
 * and closes the panel.
 */
#include "game/modes/tournament/screens/PeakPVPUserListPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/fight/snapshots/PlayerCard.h"
#include "game/modes/tournament/PeakPVP.h"
#include "game/net/SensitiveWords.h"
#include "game/net/socket/NetworkRequestManager.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/PanelUtil.h"

namespace PeakPVP {

COMPONENT_NAME(PeakPVPUserListPanel)

void PeakPVPUserListPanel::Created() {
	constexpr int Times = 3;
	Singleton_Simple::Created();
	OnClick("Ret", &PeakPVPUserListPanel::OnClose);
	LoadPanel::AddPanel("LoadingPanel_2");
	NetServices::NetworkRequestManager::Instance->peakPVPRequest->PeakPVPGetNoEliminateUserList(
	    [self = Ref(this)](const Json &answer) {
		    // Closed before self is looked at, or the loading panel would stay when this one is
		    // already gone.
		    LoadPanel::ClosePanel("LoadingPanel_2");
		    if (self) self->TakeAnswer(answer);
	    },
	    Times);
}

void PeakPVPUserListPanel::TakeAnswer(const Json &answer) {
	enum : int { NotNow = 3350 };
	constexpr const char *NobodyLeft = "17529";
	std::string code = NetServices::CodeOf(answer);
	if (code == NetServices::Codes::Done) return InitList(answer);
	// If nobody is left, the tournament's state is fetched anew; the player reads the same words
	// as when no answer came.
	if (code == NobodyLeft) PeakPVP::Instance->GetPeakPVPInfo_Immediately();
	Toast(code.empty() || code == NobodyLeft ? Word(NotNow) : Word(Words::ErrorCode) + code);
	OnClose();
}

void PeakPVPUserListPanel::InitList(const Json &answer) {
	enum : int { WhoIsIn = 3351 };
	SetText("Title", Word(WhoIsIn));
	// The users are copied because the answer is const and the shuffle changes their order.
	std::vector<Json> users(answer["userList"].Elements().begin(), answer["userList"].Elements().end());
	Util::ListRandomSort(users, 1);
	for (const Json &user : users) {
		NodeRef item = PanelUtil::CloneObj(At("Item"), At("Scroll View/Viewport/Content"));
		// Players chose these names, so they pass the word filter before they are shown.
		item->Find<Text>("Name")->text = SensitiveWords::BlockSensitiveWords(user["nickname"].AsText());
		PlayerCard::ShowHead(item->At("Icon"),
		                     {.head = ToInt(user["head"].AsText(), 10), .frame = ToInt(user["headRing"].AsText())});
	}
}

void PeakPVPUserListPanel::OnClose() { LoadPanel::ClosePanel(node); }

} // namespace PeakPVP
