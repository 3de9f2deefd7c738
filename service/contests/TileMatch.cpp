/*
 * Deals the board of a tile match, moves cards from the board into the slots, and stores the whole
 * match as one JSON text for its player. Running builds a fresh TileMatch from that text, so what
 * a caller changes is lost unless Keep follows. The sides' lists name cards by id, while `where`,
 * `holder` and `isOut` on the card say the same from its side; whoever changes one must change the
 * other. Take does both for a card that goes into a slot, and removes a full set there.
 */
#include "service/contests/TileMatch.h"

#include "engine/base/Texts.h"
#include "service/players/Players.h"
#include "service/players/Rivals.h"
#include "tables/remove_card_def.h"
#include "tables/remove_frame_def.h"
#include "tables/remove_stack_def.h"

#include <algorithm>
#include <cmath>

namespace Service {

using Card = TileMatch::Card;
using Side = TileMatch::Side;

namespace {

constexpr const char *MatchTables =
    "CREATE TABLE IF NOT EXISTS tile_matches (user INTEGER PRIMARY KEY, match TEXT NOT NULL)"; // one for each player

const Added tileMatches({.tables = MatchTables});

constexpr int SetSize = 3;

// Reads back what TileMatch::ToJson has written, in the same order; the order counts, as `out`
// gives the columns and `moves` the newest card.
std::vector<int> ToList(const Json &all) {
	std::vector<int> list;
	for (const Json &each : all.Elements()) list.push_back(each.Int());
	return list;
}

// The names set here are those that ReadSide looks up, so the two must change together.
Json Write(const Side &side) {
	Json props = Json::Object();
	for (auto [prop, uses] : side.props) props.Set(AsText(prop), uses);
	return Json::Object()
	    .Set("user", side.user)
	    .Set("score", side.score)
	    .Set("slot", TileMatch::ToJson(side.slot))
	    .Set("out", TileMatch::ToJson(side.out))
	    .Set("moves", TileMatch::ToJson(side.moves))
	    .Set("props", props);
}

Side ReadSide(const Json &from) {
	Side side{.user = from["user"].Int64(),
	          .score = from["score"].Int(),
	          .slot = ToList(from["slot"]),
	          .out = ToList(from["out"]),
	          .moves = ToList(from["moves"])};
	// A new Side starts with full uses of its three props, and the stored ones overwrite them one
	// by one; a prop that is not in the text therefore keeps its full uses.
	for (auto &[prop, uses] : from["props"].Members()) side.props[ToInt(prop)] = uses.Int();
	return side;
}

/// In one layer later cards lie over earlier ones.
bool LiesOver(const Card &top, const Card &card) {
	// Both distances must be below this: cards at x 0 and x 58 in the same row overlap, at 0 and
	// 59 they only touch.
	constexpr float Overlap = 59;
	return (top.layer > card.layer || (top.layer == card.layer && top.id > card.id)) &&
	       std::abs(top.x - card.x) < Overlap && std::abs(top.y - card.y) < Overlap;
}

} // namespace

Json TileMatch::ToJson(const std::vector<int> &list) {
	Json all = Json::Array();
	for (int each : list) all.Add(each);
	return all;
}

// Keeping it

void TileMatch::Keep(Call &call) const {
	// A card is stored by position, without names. Running reads the places 0 to 7 in just this
	// order, so a new field belongs at the end and has to be read there too.
	Json all = Json::Array();
	for (const Card &card : cards)
		all.Add(Json::Array()
		            .Add(card.layer)
		            .Add(card.id)
		            .Add(card.face)
		            .Add(card.x)
		            .Add(card.y)
		            .Add(card.where)
		            .Add(card.holder)
		            .Add(card.isOut));
	Json whole = Json::Object()
	                 .Set("id", id)
	                 .Set("level", level)
	                 .Set("turn", turn)
	                 .Set("rests", rivalRests)
	                 .Set("cards", all)
	                 .Set("player", Write(player))
	                 .Set("rival", Write(rival));
	// The user is the key, so a new match replaces the player's previous one.
	call.state.store.Run("INSERT OR REPLACE INTO tile_matches VALUES (?, ?)", {call.user, whole.Write()});
}

std::optional<TileMatch> TileMatch::Running(Call &call) {
	auto kept =
	    Json::Parse(call.state.store.Value("SELECT match FROM tile_matches WHERE user = ?", {call.user}).Text());
	if (!kept) return {};
	TileMatch match{.id = (*kept)["id"].Int(),
	                .level = (*kept)["level"].Int(),
	                .turn = (*kept)["turn"].Int(),
	                .rivalRests = (*kept)["rests"].Bool(),
	                .player = ReadSide((*kept)["player"]),
	                .rival = ReadSide((*kept)["rival"])};
	for (const Json &card : (*kept)["cards"].Elements())
		match.cards.push_back({card[0].Int(), card[1].Int(), card[2].Int(), card[3].Float(), card[4].Float(),
		                       card[5].Int(), card[6].Int64(), card[7].Bool()});
	// A finished match keeps its row but counts as none, which lets a new one begin without
	// deleting it first.
	if (match.IsOver()) return {};
	return match;
}

// The board

TileMatch TileMatch::Deal(Call &call) {
	constexpr int FirstLevel = 101, Levels = 6, Faces = 6;
	// The number goes on from the last one dealt to anybody. Roll leaves out its upper bound, as
	// its use for indexes below shows, so the level lies between 101 and 106.
	TileMatch match{.id = call.state.Kept("tile match").Int() + 1, .level = FirstLevel + call.state.Roll(0, Levels)};
	call.state.Keep("tile match", match.id);
	auto *level = CSV::remove_stack_def::Get(match.level);
	auto *frame = level ? CSV::remove_frame_def::Get(level->remove_frame()) : nullptr;
	if (!frame) throw std::runtime_error("there is no board for a match");
	std::vector<int> faces, cards;
	for (auto &face : CSV::remove_card_def::ms_table)
		if (face.card_type() == 2 && face.res_suit_id() == level->normal_suit()) faces.push_back(face.id());
	// Takes a random entry out of the list, so that nothing is drawn twice. The list must not be
	// empty.
	auto draw = [&](std::vector<int> &from) {
		auto drawn = from.begin() + call.state.Roll(0, int(from.size()));
		int value = *drawn;
		from.erase(drawn);
		return value;
	};
	while (int(faces.size()) > Faces) draw(faces);
	// Rounded down to whole sets: a frame with 50 places gets 48 cards, and its last two places
	// stay empty.
	int places = frame->layer().size() / SetSize * SetSize;
	// Three places in a row share a face, then comes the next: with six faces, places 0 to 2 get
	// the first one and 18 to 20 get it again. So the number of cards with one face is a multiple
	// of three and the board can be emptied.
	for (int i = 0; i < places; i++) cards.push_back(faces[size_t(i / SetSize) % faces.size()]);
	// Drawing from `cards` scatters the faces over the places. The id is the place in the frame,
	// which LiesOver uses to tell what is on top within a layer.
	for (int i = 0; i < places; i++)
		match.cards.push_back(
		    {.layer = frame->layer()[i], .id = i, .face = draw(cards), .x = frame->x()[i], .y = frame->y()[i]});
	match.player.user = call.user;
	auto &rivals = Rivals::All();
	match.rival.user =
	    Rivals::IDIn(Players::AreaOf(call.state, call.user), rivals[size_t(call.state.Roll(0, int(rivals.size())))]);
	return match;
}

// Points into `cards`, so the result holds only as long as nothing is added to that list.
Card *TileMatch::Find(int card) {
	auto found = std::ranges::find(cards, card, &Card::id);
	return found == cards.end() ? nullptr : &*found;
}

/// One that was moved out lies in three columns beside its player's slot.
bool TileMatch::IsCovered(const Card &card) {
	if (!card.isOut)
		return std::ranges::any_of(cards,
		                           [&](const Card &top) { return top.IsFree() && !top.isOut && LiesOver(top, card); });
	constexpr size_t Columns = 3;
	// Cards stay in `out` after they were picked, so the columns do not shift. The card at index 1
	// lies under those at 4, 7 and so on, and is covered while one of them is still free.
	auto &row = SideOf(card.holder).out;
	for (size_t over = size_t(std::ranges::find(row, card.id) - row.begin()) + Columns; over < row.size();
	     over += Columns)
		if (Find(row[over])->IsFree()) return true;
	return false;
}

bool TileMatch::IsOver() const {
	// Cards that were moved out still count as free here. One full slot does not end the match, as
	// the other side can go on; both must be full.
	bool isEmpty = std::ranges::none_of(cards, &Card::IsFree);
	return isEmpty || (player.slot.size() >= Room && rival.slot.size() >= Room);
}

// Expects a free card and a slot with room; the callers check both.
Json TileMatch::Take(Side &side, Card &card) {
	constexpr int PointsForSet = 10;
	auto isLike = [&](int id) { return Find(id)->face == card.face; };
	auto last = std::find_if(side.slot.rbegin(), side.slot.rend(), isLike);
	// `last.base() - 1` is the last like card itself, so the new one goes right before it: A1 A2 B
	// becomes A1 A3 A2 B. Like cards stay together, and a face that is new to the slot goes to the
	// end.
	side.slot.insert(last == side.slot.rend() ? side.slot.end() : last.base() - 1, card.id);
	side.moves.push_back(card.id);
	card.where = InSlot;
	card.holder = side.user;
	Json told = Json::Object().Set("put", ToJson({card.id}));
	if (std::ranges::count_if(side.slot, isLike) < SetSize) return told;
	// The ids are copied first, because the loop below erases from the slot it would otherwise
	// walk through.
	std::vector<int> set;
	std::ranges::copy_if(side.slot, std::back_inserter(set), isLike);
	for (int id : set) {
		// Cards of a finished set also leave `moves`, so they cannot be taken back. They keep
		// their place in `out`, on which the columns rest.
		Find(id)->where = Gone;
		std::erase(side.slot, id);
		std::erase(side.moves, id);
	}
	side.score += PointsForSet;
	return told.Set("expunged", ToJson(set)).Set("score", side.score);
}

// What the game is told

Json TileMatch::Describe(const Card &card) {
	// "f" is 1 for a card that nothing covers, "g" is 1 for one that has left the board for a slot
	// or for good.
	return Json::Object()
	    .Set("a", card.layer)
	    .Set("b", card.id)
	    .Set("c", card.x)
	    .Set("d", card.y)
	    .Set("e", card.face)
	    .Set("j", 1)
	    .Set("f", int(!IsCovered(card)))
	    .Set("g", int(!card.IsFree()))
	    .Set("h", 0)
	    .Set("i", int(card.isOut));
}

Json TileMatch::Describe(Call &call) {
	constexpr int Tiles = 1;
	Json piles = Json::Object(), users = Json::Array();
	// The map puts the layers in rising order, whatever the order of the cards. Cards that are
	// gone are told too, marked by "g".
	std::map<int, Json> layers;
	for (const Card &card : cards) layers[card.layer].Add(Describe(card));
	for (auto &[layer, pile] : layers) piles.Set(AsText(layer), pile);
	for (const Side *side : {&player, &rival}) {
		Json props = Json::Object();
		for (auto [prop, uses] : side->props) props.Set(AsText(prop), uses);
		users.Add(Json::Object()
		              .Set("userID", side->user)
		              .Set("nickName", call.state.InLanguage(Players::NameOf(call.state, side->user)))
		              .Set("score", side->score)
		              .Set("cardList", ToJson(side->slot))
		              .Set("moveOutCard", ToJson(side->out))
		              .Set("prop", props)
		              .Set("slotMaxNum", int(Room))
		              .Set("online", true));
	}
	Json scene = Json::Object().Set("level", level).Set("pileOfCards", piles).Set("users", users);
	return Json::Object().Set("type", Tiles).Set("id", id).Set("time", 0).Set("state", 1).Set("scene", scene);
}

} // namespace Service
