/*
 * Lists recommended players, each with name, score and a button that opens his museum. Init may be
 * called again, as it empties the list before filling it from the service's data.
 */
#include "game/modes/museum/raids/visits/MuseumRecommendPanel.h"

#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/modes/museum/Museum.h"
#include "game/net/SensitiveWords.h"
#include "game/net/requests/HttpRequest.h"
#include "game/ui/Screen.h"

namespace Museum {

COMPONENT_NAME(MuseumRecommendPanel)
SCREEN(MuseumRecommendPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}})

void MuseumRecommendPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

void MuseumRecommendPanel::Init(const Json &recommendMuseumUser) {
	constexpr int Nobody = 3065;
	NodeRef list = Find<Scroll>("Scroll View")->Content();
	Util::RemoveChildren(list);
	// Null means that no list came, so the reason is shown; an empty list means that nobody was
	// found. Either way the loop below adds nothing.
	SetText("Null", recommendMuseumUser.IsNull()      ? NetServices::HttpRequest::WhyUnknown(false)
	                : recommendMuseumUser.Size() == 0 ? Word(Nobody)
	                                                  : "");
	for (const Json &user : recommendMuseumUser.Elements()) {
		NodeRef item = Util::CloneObj(At("Item"), list);
		item->name = user["userID"].AsText();
		item->Find<Text>("Name")->text = SensitiveWords::BlockSensitiveWords(user["nickName"].AsText());
		item->Find<Text>("Grades")->text = user["score"].AsText();
		// The id is copied into the handler, because the Json need not live on until the tap.
		item->Find<Button>("Visit")->click.Set([id = user["userID"].Int()] { Museum::OpenMuseumPanelByOtherUser(id); });
	}
}

}
