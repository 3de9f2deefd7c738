#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "game/modes/islands/tiles/ElimimateSettlePanel.h"
#include "game/modes/islands/tiles/ThreeConsumerGamePanel_Island.h"
#include "game/modes/minigames/CardShow.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"

using namespace ThreeConsumerGames;

namespace {

/// What the player sees of a game.
struct Table {
	std::vector<Ref<CardShow>> open; ///< on the board and beside the slot
	OrderedMap<int, int> slot;       ///< by face
	OrderedMap<int, int> openOf;     ///< by face
};

constexpr int SetSize = 3;

Table LookAt(const NodeRef &panel) {
	Table table;
	for (auto &view : panel->At("Cards")->All<CardShow>())
		if (view->GetCard()->IsUse) {
			int &held = table.slot[view->GetCard()->CardID];
			held = (held + 1) % SetSize;
		}
	for (auto &view : panel->All<CardShow>())
		if (view->GetCard() && view->GetCard()->IsCanLook && view->node->At("Box")->Visible())
			table.open.push_back(view), table.openOf[view->GetCard()->CardID]++;
	return table;
}

/// The better a face is, the smaller: one whose set can be ended now, then one of which the slot holds more.
std::pair<bool, int> Judge(Table &table, int face) {
	int held = table.slot[face];
	return {held + table.openOf[face] < SetSize, -held};
}

/// `tiles PANEL`: plays the triple-tile game there until it is won or lost, as a plain player does: he ends the sets
/// that he sees, then takes the card of which his slot holds most. `tiles PANEL badly` takes that of which it holds
/// least. A challenge for an island is played to its end, round after round, or badly to the end of one round.
std::optional<std::string> PlayTiles(PlayHand &hand, std::string_view arguments) {
	auto words = Split(Trim(arguments), " ");
	bool badly = words.size() > 1 && words[1] == "badly";
	bool hasTaken = false;
	constexpr int LongestPause = 240; ///< halves of a second
	for (int pauses = 0; pauses < LongestPause;) {
		NodeRef panel = Canvas::Node()->Child(words[0]);
		NodeRef result = panel ? panel->Child("GameStateHintUI") : panel;
		if (!panel || AdFunctionPanel::Me || SmallHintPanel::Me || IslandsPlunder::ElimimateSettlePanel::Me ||
		    (result && result->Visible()))
			return {};
		if (auto &island = IslandsPlunder::ThreeConsumerGamePanel_Island::Me; island && !island->IsPlaying()) {
			if (hasTaken && badly) return {};
			if (auto problem = hand.Do("wait 0.5")) return problem;
			pauses++;
			continue;
		}
		Table table = LookAt(panel);
		if (table.open.empty()) return "no card can be taken";
		auto best = std::ranges::min_element(table.open, {}, [&](const Ref<CardShow> &view) {
			int face = view->GetCard()->CardID;
			return std::pair(badly ? std::pair(false, table.slot[face]) : Judge(table, face), view->GetCard()->ID);
		});
		std::string path = (*best)->node->Path() + "/Box";
		if (auto problem = hand.Do("tap " + path.substr(path.find(words[0])))) return problem;
		hasTaken = true;
		const Ref<CardShow> &card = *best;
		bool isTaken = !card || !card->GetCard() || card->GetCard()->IsUse;
		pauses = isTaken ? 0 : pauses + 1; // a paused game gives none
	}
	return "the game does not go on";
}

const bool tilesTaught = PlayHand::Teach("tiles", PlayTiles);

} // namespace
