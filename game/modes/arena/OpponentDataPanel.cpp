/*
 * Shows another player's card beside his line-up and lets the user practise against it. OpenFrom
 * ties a rank row to this panel: a tap takes the line-up from the game's store or asks the
 * service, and only then opens the panel and calls Init. The practice fight uses the same snapshot
 * that is on show.
 */
#include "game/modes/arena/OpponentDataPanel.h"

#include "game/app/Words.h"
#include "game/fight/campaign/simulation/SimulationChallengeSquarePanel.h"
#include "game/fight/snapshots/PlayerCard.h"
#include "game/fight/snapshots/SideBoard.h"
#include "game/modes/arena/PVPModule.h"
#include "game/net/SensitiveWords.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(OpponentDataPanel)
SCREEN(OpponentDataPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}})

namespace {
enum : int { Record = 7600, Practise = 7601 };
}

void OpponentDataPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	SetText("Right/Fight/Text", Word(Practise));
	OnClick("Right/Fight", [this] { OnClickFightButton(); });
}

void OpponentDataPanel::Init(int RankIndex, const Json &SquareData, const Json &OpponentData) {
	squareData = SquareData;
	auto board = Find<SideBoard>("Left/Square");
	board->ShowSnapshot(squareData);
	const Json &hero = squareData["data"]["hero"];
	PlayerCard::Player player = PlayerCard::HeadOf(OpponentData);
	// An entry without a head borrows head and ring from the hero in the line-up. This replaces
	// the whole player, so name and power have to be set after it.
	if (!OpponentData.Has("head")) player = {hero["heroID"].Int(player.head), hero["headRing"].Int()};
	player.name = SensitiveWords::BlockSensitiveWords(OpponentData["nickName"].AsText());
	// The power is worked out by the board, which must therefore have been given the snapshot
	// first.
	player.power = board->CombatPower();
	auto card = Find<PlayerCard>("Right/Card");
	card->Show(player);
	card->ShowStanding(PlayerCard::RankText(RankIndex), PlayerCard::ScoreText(OpponentData["score"].Int()));
	SetText("Title", Word(Record));
}

void OpponentDataPanel::OnClickFightButton() {
	if (auto lineUp = Open<SimulationChallengeSquarePanel>()) lineUp->Init(squareData);
}

void OpponentDataPanel::OpenFrom(NodeRef item, const RankRow &row) {
	int self = ToInt(FileSaveData::UserID());
	// A row without an entry is taken for the user's own, and gets one made from his ID and the
	// row's name.
	Json entry = row.entry.IsNull() ? Json::Object().Set("userID", self).Set("nickName", row.name) : row.entry;
	entry.Set("score", ToInt(row.score)); // the game may know more than the list
	item->Find<Button>("")->click.Set([place = row.place, entry, self] {
		int user = entry["userID"].Int();
		auto show = [=](const Json &answer) {
			if (auto panel = Open<OpponentDataPanel>()) panel->Init(place, answer, entry);
		};
		bool isPlayer = user == self; // his own line-up may have changed since
		const Json *known = isPlayer ? nullptr : GameInfoData::Me->PVPOpponentDataDic.Find(user);
		// Passes on a copy, so the panel does not depend on the stored entry.
		if (known) return show(Json(*known));
		Open<LoadingPanel>();
		ServicesDataMethod::GetOtherUserData(PVPModule::GetOtherUserData(user), [=](const Json &answer) {
			GameInfoData::Me->PVPOpponentDataDic[user] = answer;
			show(answer);
		});
	});
}
