/*
 * Takes the reward while the panel is being created and writes the outcome into its text; both
 * buttons just close it.
 */
#include "game/shop/sharing/storepage/ShareRewardPanel.h"

#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/shop/sharing/storepage/StorePage.h"

COMPONENT_NAME(ShareRewardPanel)

enum { Thanks = 694, Signature, AlreadyTaken = 704 };

void ShareRewardPanel::Created() {
	for (const char *button : {"Button", "Ret"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
	std::string gold = Format("{0}*{1}", PropModule::GetPropName(PropType::Gold, 1), StorePage::Gold);
	// TakeReward pays as it answers, so call it once: a second call in the same week returns
	// false.
	std::string result = StorePage::TakeReward() ? Format(Word(Words::YouGet), gold) : Word(AlreadyTaken);
	SetText("Desc", result + "\n\n" + Word(Thanks) + "\n" + Word(Signature));
}
