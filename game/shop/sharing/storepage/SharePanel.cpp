/*
 * Sends the player to the store's page and opens the reward panel half a second later. IsClickTrue
 * is set while that wait runs.
 */
#include "game/shop/sharing/storepage/SharePanel.h"

#include "game/app/Words.h"
#include "game/shop/sharing/storepage/ShareRewardPanel.h"
#include "game/shop/sharing/storepage/StorePage.h"

COMPONENT_NAME(SharePanel)

enum { Pays = 701, Taken, Waits };

void SharePanel::Created() {
	OnClick("Button", &SharePanel::OnClickTrue);
	OnClick("Ret", [this] {
		if (IsClickTrue) Open<ShareRewardPanel>(); // he need not wait for it
		LoadPanel::ClosePanel(node);
	});
}

void SharePanel::Frame() { SetText("Hint", Word(Pays) + "\n" + Word(StorePage::IsRewardDue() ? Waits : Taken)); }

void SharePanel::OnClickTrue() {
	StorePage::Visit();
	// The exchange returns the old value, so more taps during the wait visit the page again but
	// start no second wait.
	if (!std::exchange(IsClickTrue, true)) Run(ShowResultSoon());
}

Task SharePanel::ShowResultSoon() {
	co_await RealSeconds(0.5);
	Open<ShareRewardPanel>();
	IsClickTrue = false;
}
