// Triple tiles against a rival: the match, its board, and what both do with it.

#include "engine/base/Texts.h"
#include "service/players/Players.h"
#include "service/players/Rivals.h"
#include "tables/remove_card_def.h"
#include "tables/remove_frame_def.h"
#include "tables/remove_stack_def.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace Service {

namespace {

/// `tile_waits` holds who looks for an opponent, `tile_matches` one match for each player.
constexpr const char *TileTables = R"(
	CREATE TABLE IF NOT EXISTS tile_waits (user INTEGER PRIMARY KEY);
	CREATE TABLE IF NOT EXISTS tile_matches (user INTEGER PRIMARY KEY, match TEXT NOT NULL))";

constexpr int Pick = 100, Prop = 101, Shuffled = 102, Enter = 104, End = 152; ///< "eventType"
constexpr int Waits = 14001, HasMatch = 14002;
constexpr int NoCard = 16001, Taken = 16002, Covered = 16003, NotNow = 16004;
constexpr int EmptySlot = 16020, NothingToTakeBack = 16021, NoSuchProp = 16023, PropUsedUp = 16024;
constexpr int64_t MatchAfter = 3 * Second, RivalAfter = 4 * Second;
constexpr int Room = 7, SetSize = 3, PointsForSet = 10, Uses = 3;

enum Where { OnBoard, InSlot, Gone };

struct Card {
	int layer = 0, id = 0, face = 0;
	float x = 0, y = 0;
	int where = OnBoard;
	int64_t holder = 0; ///< whose slot it lies in, or beside whose it was put
	bool isOut = false;

	bool IsFree() const { return where == OnBoard; }
};

struct Side {
	int64_t user = 0;
	int score = 0;
	std::vector<int> slot, out, moves; ///< card ids; `moves` can be taken back, the newest last
	std::map<int, int> props{{1, Uses}, {2, Uses}, {3, Uses}};
};

/// As it is kept.
struct TileMatch {
	int id = 0, level = 0;
	int turn = 0; ///< of the rival; he makes only the move that was announced last
	bool rivalRests = true;
	std::vector<Card> cards;
	Side player, rival;

	Card *Find(int card) {
		auto found = std::ranges::find(cards, card, &Card::id);
		return found == cards.end() ? nullptr : &*found;
	}
	Side &SideOf(int64_t user) { return user == player.user ? player : rival; }
	bool IsOver() const {
		bool isEmpty = std::ranges::none_of(cards, &Card::IsFree);
		return isEmpty || (player.slot.size() >= Room && rival.slot.size() >= Room);
	}
};

// Keeping it

Json ToJson(const std::vector<int> &list) {
	Json all = Json::Array();
	for (int each : list) all.Add(each);
	return all;
}
std::vector<int> ToList(const Json &all) {
	std::vector<int> list;
	for (const Json &each : all.Elements()) list.push_back(each.Int());
	return list;
}

Json Write(const Side &side) {
	Json props = Json::Object();
	for (auto [prop, uses] : side.props) props.Set(AsText(prop), uses);
	return Json::Object()
	    .Set("user", side.user)
	    .Set("score", side.score)
	    .Set("slot", ToJson(side.slot))
	    .Set("out", ToJson(side.out))
	    .Set("moves", ToJson(side.moves))
	    .Set("props", props);
}

Side ReadSide(const Json &from) {
	Side side{.user = from["user"].Int64(),
	          .score = from["score"].Int(),
	          .slot = ToList(from["slot"]),
	          .out = ToList(from["out"]),
	          .moves = ToList(from["moves"])};
	for (auto &[prop, uses] : from["props"].Members()) side.props[ToInt(prop)] = uses.Int();
	return side;
}

void KeepMatch(Call &call, const TileMatch &match) {
	Json cards = Json::Array();
	for (const Card &card : match.cards)
		cards.Add(Json::Array()
		              .Add(card.layer)
		              .Add(card.id)
		              .Add(card.face)
		              .Add(card.x)
		              .Add(card.y)
		              .Add(card.where)
		              .Add(card.holder)
		              .Add(card.isOut));
	Json whole = Json::Object()
	                 .Set("id", match.id)
	                 .Set("level", match.level)
	                 .Set("turn", match.turn)
	                 .Set("rests", match.rivalRests)
	                 .Set("cards", cards)
	                 .Set("player", Write(match.player))
	                 .Set("rival", Write(match.rival));
	call.state.store.Run("INSERT OR REPLACE INTO tile_matches VALUES (?, ?)", {call.user, whole.Write()});
}

/// His match, unless it is over.
std::optional<TileMatch> Running(Call &call) {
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
	if (match.IsOver()) return {};
	return match;
}

bool IsWaiting(Call &call) {
	return !call.state.store.Value("SELECT user FROM tile_waits WHERE user = ?", {call.user}).IsNull();
}
/// For who waits; others will not get one.
void BeginSoon(Call &call) { call.state.At(call.state.Now() + MatchAfter, "tile match begins", call.user); }
void StopWaiting(Call &call) { call.state.store.Run("DELETE FROM tile_waits WHERE user = ?", {call.user}); }

// The board

/// In one layer later cards lie over earlier ones.
bool LiesOver(const Card &top, const Card &card) {
	constexpr float Overlap = 59;
	return (top.layer > card.layer || (top.layer == card.layer && top.id > card.id)) &&
	       std::abs(top.x - card.x) < Overlap && std::abs(top.y - card.y) < Overlap;
}

/// One that was moved out lies in three columns beside its player's slot.
bool IsCovered(TileMatch &match, const Card &card) {
	if (!card.isOut)
		return std::ranges::any_of(match.cards,
		                           [&](const Card &top) { return top.IsFree() && !top.isOut && LiesOver(top, card); });
	constexpr size_t Columns = 3;
	auto &row = match.SideOf(card.holder).out;
	for (size_t over = size_t(std::ranges::find(row, card.id) - row.begin()) + Columns; over < row.size();
	     over += Columns)
		if (match.Find(row[over])->IsFree()) return true;
	return false;
}

TileMatch Deal(Call &call) {
	constexpr int FirstLevel = 101, Levels = 6, Faces = 6;
	TileMatch match{.id = call.state.Kept("tile match").Int() + 1, .level = FirstLevel + call.state.Roll(0, Levels)};
	call.state.Keep("tile match", match.id);
	auto *level = CSV::remove_stack_def::Get(match.level);
	auto *frame = level ? CSV::remove_frame_def::Get(level->remove_frame()) : nullptr;
	if (!frame) throw std::runtime_error("there is no board for a match");
	std::vector<int> faces, cards;
	for (auto &face : CSV::remove_card_def::ms_table)
		if (face.card_type() == 2 && face.res_suit_id() == level->normal_suit()) faces.push_back(face.id());
	auto draw = [&](std::vector<int> &from) {
		auto drawn = from.begin() + call.state.Roll(0, int(from.size()));
		int value = *drawn;
		from.erase(drawn);
		return value;
	};
	while (int(faces.size()) > Faces) draw(faces);
	int places = frame->layer().size() / SetSize * SetSize;
	for (int i = 0; i < places; i++) cards.push_back(faces[size_t(i / SetSize) % faces.size()]);
	for (int i = 0; i < places; i++)
		match.cards.push_back(
		    {.layer = frame->layer()[i], .id = i, .face = draw(cards), .x = frame->x()[i], .y = frame->y()[i]});
	match.player.user = call.user;
	auto &rivals = Rivals::All();
	match.rival.user =
	    Rivals::IDIn(Players::AreaOf(call.state, call.user), rivals[size_t(call.state.Roll(0, int(rivals.size())))]);
	return match;
}

Json CardRecord(TileMatch &match, const Card &card) {
	return Json::Object()
	    .Set("a", card.layer)
	    .Set("b", card.id)
	    .Set("c", card.x)
	    .Set("d", card.y)
	    .Set("e", card.face)
	    .Set("j", 1)
	    .Set("f", int(!IsCovered(match, card)))
	    .Set("g", int(!card.IsFree()))
	    .Set("h", 0)
	    .Set("i", int(card.isOut));
}

/// As the game is told of it.
Json DescribeMatch(Call &call, TileMatch &match) {
	constexpr int Tiles = 1;
	Json piles = Json::Object(), users = Json::Array();
	std::map<int, Json> layers;
	for (const Card &card : match.cards) layers[card.layer].Add(CardRecord(match, card));
	for (auto &[layer, cards] : layers) piles.Set(AsText(layer), cards);
	for (const Side *side : {&match.player, &match.rival}) {
		Json props = Json::Object();
		for (auto [prop, uses] : side->props) props.Set(AsText(prop), uses);
		users.Add(Json::Object()
		              .Set("userID", side->user)
		              .Set("nickName", call.state.InLanguage(Players::NameOf(call.state, side->user)))
		              .Set("score", side->score)
		              .Set("cardList", ToJson(side->slot))
		              .Set("moveOutCard", ToJson(side->out))
		              .Set("prop", props)
		              .Set("slotMaxNum", Room)
		              .Set("online", true));
	}
	Json scene = Json::Object().Set("level", match.level).Set("pileOfCards", piles).Set("users", users);
	return Json::Object().Set("type", Tiles).Set("id", match.id).Set("time", 0).Set("state", 1).Set("scene", scene);
}

Json Event(int type, const Side &from, Json data) {
	return Json::Object().Set("eventType", type).Set("from", from.user).Set("data", std::move(data));
}

// Moves

/// Puts it where its like are, and takes three of them away. What the game is told of that.
Json Take(TileMatch &match, Side &side, Card &card) {
	auto isLike = [&](int id) { return match.Find(id)->face == card.face; };
	auto last = std::find_if(side.slot.rbegin(), side.slot.rend(), isLike);
	side.slot.insert(last == side.slot.rend() ? side.slot.end() : last.base() - 1, card.id);
	side.moves.push_back(card.id);
	card.where = InSlot;
	card.holder = side.user;
	Json told = Json::Object().Set("put", ToJson({card.id}));
	if (std::ranges::count_if(side.slot, isLike) < SetSize) return told;
	std::vector<int> set;
	std::ranges::copy_if(side.slot, std::back_inserter(set), isLike);
	for (int id : set) {
		match.Find(id)->where = Gone;
		std::erase(side.slot, id);
		std::erase(side.moves, id);
	}
	side.score += PointsForSet;
	return told.Set("expunged", ToJson(set)).Set("score", side.score);
}

Json PickCard(Call &call, TileMatch &match, int id) {
	Card *card = match.Find(id);
	if (!card) return Answer(NoCard);
	if (!card->IsFree()) return Answer(Taken);
	if ((card->isOut && card->holder != call.user) || IsCovered(match, *card)) return Answer(Covered);
	if (match.player.slot.size() >= Room) return Answer(NotNow);
	call.Push("onEvent", Event(Pick, match.player, Take(match, match.player, *card)));
	return Answer(Code::Done);
}

Json DealAnew(Call &call, TileMatch &match) {
	std::vector<int> faces;
	for (const Card &card : match.cards)
		if (card.IsFree() && !card.isOut) faces.push_back(card.face);
	std::map<int, Json> layers;
	for (Card &card : match.cards) {
		if (!card.IsFree() || card.isOut) continue;
		auto drawn = faces.begin() + call.state.Roll(0, int(faces.size()));
		card.face = *drawn;
		faces.erase(drawn);
		layers[card.layer].Add(Json::Object().Set("a", card.id).Set("b", card.face).Set("g", 1));
	}
	Json told = Json::Object();
	for (auto &[layer, cards] : layers) told.Set(AsText(layer), cards);
	return told;
}

Json UseProp(Call &call, TileMatch &match, int prop) {
	enum { Shuffle = 1, MoveOut, TakeBack };
	constexpr size_t MovedAtOnce = 3;
	Side &side = match.player;
	if (prop < Shuffle || prop > TakeBack) return Answer(NoSuchProp);
	if (side.props[prop] < 1) return Answer(PropUsedUp);
	if (prop == MoveOut && side.slot.empty()) return Answer(EmptySlot);
	if (prop == TakeBack && side.moves.empty()) return Answer(NothingToTakeBack);
	side.props[prop]--;
	if (prop == Shuffle) {
		call.Push("onEvent", Event(Shuffled, side, DealAnew(call, match)));
		side.moves.clear();
		return Answer(Code::Done);
	}
	std::vector<int> moved;
	if (prop == MoveOut)
		moved.assign(side.slot.begin(), side.slot.begin() + int(std::min(MovedAtOnce, side.slot.size())));
	else
		moved = {side.moves.back()};
	for (int id : moved) {
		Card &card = *match.Find(id);
		card.where = OnBoard;
		std::erase(side.slot, id);
		std::erase(side.moves, id);
		if (prop != MoveOut) continue;
		card.isOut = true;
		if (std::ranges::find(side.out, id) == side.out.end()) side.out.push_back(id);
	}
	call.Push("onEvent", Event(Prop, side, Json::Object().Set(prop == MoveOut ? "move" : "withdraw", ToJson(moved))));
	return Answer(Code::Done);
}

// The rival

void AnnounceMove(Call &call, TileMatch &match) {
	match.rivalRests = false;
	call.state.At(call.state.Now() + RivalAfter, "rival picks a tile", call.user,
	              Json::Object().Set("turn", ++match.turn));
}

/// After every change: notes it, and tells when it was the last.
void SettleMove(Call &call, TileMatch &match) {
	if (match.IsOver()) {
		call.Push("onEvent", Json::Object().Set("eventType", End));
		BeginSoon(call);
	}
	KeepMatch(call, match);
}

/// He takes the free card of which his slot holds most, the first among equals. While the player is away he rests.
void RivalPicks(Call &call) {
	auto match = Running(call);
	if (!match || match->turn != call.data["turn"].Int()) return;
	Side &rival = match->rival;
	Card *best = nullptr;
	long most = -1;
	for (Card &card : match->cards) {
		if (!card.IsFree() || card.isOut || IsCovered(*match, card)) continue;
		long held = std::ranges::count(rival.slot, card.face, [&](int id) { return match->Find(id)->face; });
		if (held > most) best = &card, most = held;
	}
	match->rivalRests = !call.state.isThere(call.user) || rival.slot.size() >= Room;
	if (!match->rivalRests) {
		if (best) call.Push("onEvent", Event(Pick, rival, Take(*match, rival, *best)));
		AnnounceMove(call, *match);
	}
	SettleMove(call, *match);
}

// What the game asks

void BeginMatch(Call &call) {
	if (!IsWaiting(call) || Running(call)) return;
	StopWaiting(call);
	TileMatch match = Deal(call);
	AnnounceMove(call, match);
	KeepMatch(call, match);
	call.Push("onStart", DescribeMatch(call, match));
}

bool IsOfTiles(const Call &call) { return call.body["type"].Int() == 1; }

Json AskForMatch(Call &call) {
	if (!IsOfTiles(call)) return Answer(Code::Soft);
	if (IsWaiting(call)) return Answer(Waits);
	call.state.store.Run("INSERT INTO tile_waits VALUES (?)", {call.user});
	if (Running(call)) return Answer(HasMatch);
	BeginSoon(call);
	return Answer(Code::Done);
}

Json CancelMatch(Call &call) {
	if (!IsOfTiles(call)) return Answer(Code::Soft);
	StopWaiting(call);
	return Answer(Code::Done);
}

/// The player goes on from what he is told here, so that the rival must not move until he has come back.
Json GetMatch(Call &call) {
	auto match = IsOfTiles(call) ? Running(call) : std::nullopt;
	if (!match) return Answer(Code::Soft);
	match->rivalRests = true;
	match->turn++;
	KeepMatch(call, *match);
	return Answer(Code::Done).Set("data", DescribeMatch(call, *match));
}

Json QuitMatch(Call &call) {
	if (!IsOfTiles(call)) return Answer(Code::Soft);
	if (auto match = Running(call); match && match->id == call.body["matchID"].Int()) {
		call.state.store.Run("DELETE FROM tile_matches WHERE user = ?", {call.user});
		BeginSoon(call);
	}
	return Answer(Code::Done);
}

Json TakeEvent(Call &call) {
	int type = call.body["eventType"].Int();
	if (type != Pick && type != Prop && type != Enter) return Answer(Code::Soft);
	Json content = Json::Parse(call.body["content"].AsText()).value_or(Json());
	auto match = Running(call);
	if (!match || match->id != content["matchID"].Int()) return Answer(type == Enter ? Code::Soft : NotNow);
	Json answer = Answer(Code::Done);
	if (type == Enter) StopWaiting(call);
	if (type == Pick) answer = PickCard(call, *match, content["ID"].Int(-1));
	if (type == Prop) answer = UseProp(call, *match, content["propID"].Int());
	if (match->rivalRests && match->rival.slot.size() < Room) AnnounceMove(call, *match);
	SettleMove(call, *match);
	return answer;
}

const Added tiles({
    .tables = TileTables,
    .gameRequests = {{0, AskForMatch}, {1, CancelMatch}, {2, GetMatch}, {3, QuitMatch}, {1000, TakeEvent}},
    .due = {{"rival picks a tile", RivalPicks}, {"tile match begins", BeginMatch}},
});

} // namespace

} // namespace Service
