#pragma once

#include "game/modes/minigames/ThreeConsumerBase.h"

#include <algorithm>

/// A plain player of triple tiles: he takes the free card of which his slot holds most, the first among equals.
inline ThreeConsumerGames::Card ChooseCard(const ThreeConsumerGames::ThreeConsumerBase &game) {
	ThreeConsumerGames::Card best;
	long most = -1;
	for (auto &card : game.PileOfCards.All()) {
		if (card->IsUse || !card->IsCanLook) continue;
		long held = std::ranges::count(game.CardSlots, card->CardID, [](auto &each) { return each->CardID; });
		if (held > most || (held == most && card->ID < best->ID)) best = card, most = held;
	}
	return best;
}

/// Plays a level to its end without any tools; whether it was won.
inline bool PlayPlainly(int level) {
	ThreeConsumerGames::ThreeConsumerBase game(level);
	game.CreateLevel();
	while (!game.IsWin()) {
		auto card = ChooseCard(game);
		if (!card || game.IsFail()) return false;
		game.PutInSlot(card);
		game.Expunged(card->CardID, [](int) {});
		game.CheckCardIsLook();
	}
	return true;
}
