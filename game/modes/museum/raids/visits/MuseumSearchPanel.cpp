/*
 * Finds players by name and shows them in a list from which their museums can be opened. On
 * opening, and on request, the same list is filled with recommended players. What is typed passes
 * several local checks before it is sent, and the answers of both requests end in Init. Either
 * answer may come after the dialog has gone, so the callbacks test their reference first.
 */
#include "game/modes/museum/raids/visits/MuseumSearchPanel.h"

#include "engine/ui/InputField.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/login/accounts/ResetNamePanel.h"
#include "game/modes/museum/Museum.h"
#include "game/net/SensitiveWords.h"
#include "game/net/requests/HttpRequest.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"

namespace Museum {

COMPONENT_NAME(MuseumSearchPanel)
SCREEN(MuseumSearchPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}, {"SearchButton", Screen::Pausing}})

enum : int { NotStandard = 3267, EnterName = 3408, TooShort = 3409, Nobody = 3460, NotAllowed = 8100 };

void MuseumSearchPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("MuseumRecommend", [this] { OnClickMuseumRecommend(); });
	OnClick("SearchButton", [this] { OnClickSearch(); });
	SetText("Null", "");
	OnClickMuseumRecommend();
}

void MuseumSearchPanel::OnClickMuseumRecommend() {
	Museum::GetMuseumRecommendUser([self = Ref(this)](const Json &users) {
		// Null is a failed request and gets its reason. An empty recommendation changes nothing,
		// so Init does not report that nobody was found.
		if (self && users.IsNull()) self->SetText("Null", NetServices::HttpRequest::WhyUnknown(false));
		if (self && users.Size() > 0) self->Init(users);
	});
}

void MuseumSearchPanel::OnClickSearch() {
	constexpr size_t Shortest = 6; // bytes: two Chinese characters
	std::string keyWord = Find<InputField>("InputField")->Value();
	SetText("Null", ""); // it was said of another name
	if (keyWord.empty()) return Toast(EnterName);
	if (SensitiveWords::IsHaveSentiWords(keyWord)) return Toast(NotAllowed);
	// The length is counted in bytes: five Latin letters are too few, while two Chinese characters
	// of three bytes each are just enough.
	if (keyWord.size() < Shortest) return Toast(TooShort);
	// The lists have names that nobody could give himself.
	std::string plain = keyWord;
	// Spaces, apostrophes and commas are removed only for the check; the search sends the name as
	// it was typed.
	std::erase_if(plain, [](char c) { return c == ' ' || c == '\'' || c == ','; });
	if (!ResetNamePanel::IsStandardNickname(plain)) return Toast(NotStandard);
	Museum::SearchPlayer(keyWord, [self = Ref(this)](const Json &data) {
		if (self && data.Has("searchResult")) self->Init(data["searchResult"]);
	});
}

void MuseumSearchPanel::Init(const Json &searchData) {
	NodeRef list = Find<Scroll>("SearchResult")->Content();
	Util::RemoveChildren(list);
	SetText("Null", searchData.Size() == 0 ? Word(Nobody) : "");
	if (searchData.Size() == 0) return Toast(Nobody);
	// Read when the answer arrives, so the match below goes by what is in the field at that time.
	std::string keyWord = Find<InputField>("InputField")->Value();
	for (const Json &user : searchData.Elements()) {
		// Entries without a strength are left out, recommended ones too.
		if (!user.Has("totalCombat")) continue;
		NodeRef item = Util::CloneObj(At("Item"), list);
		item->name = user["userID"].AsText();
		int combat = user["totalCombat"].Int();
		std::string name = user["nickName"].AsText();
		item->Find<Text>("Name")->text = SensitiveWords::BlockSensitiveWords(name);
		item->Find<Text>("Combat")->text =
		    combat < 1 ? "" : Word(Words::Strength) + Word(Words::Colon) + AsText(combat);
		item->Find<Button>("ModifyButton")->click.Set([id = user["userID"].Int()] {
			Museum::OpenMuseumPanelByOtherUser(id);
		});
		// An exact match moves to the top. The unfiltered name is compared, as the displayed one
		// may have characters blocked out.
		if (name == keyWord) item->SetOrder(0);
	}
}

}
