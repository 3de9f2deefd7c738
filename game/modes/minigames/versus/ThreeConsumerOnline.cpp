/*
 * Builds a match from the server's JSON, applies the server's later changes to it and answers what
 * the player may try. The board is read first, because slots and moved-out cards arrive as ids
 * that are looked up there; board and players thus share the same card objects, and a flag set
 * through one shows in the other. Reading throws on values that do not fit, and GetMatchDataByJson
 * turns that into null. The methods that apply changes leave visibility alone, so CheckCardIsLook
 * has to follow them.
 */
#include "game/modes/minigames/versus/ThreeConsumerOnline.h"

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/Util.h"
#include "game/modes/minigames/ThreeConsumerBase.h"
#include "game/net/SensitiveWords.h"
#include "tables/remove_card_def.h"

#include <stdexcept>

namespace ThreeConsumerGames {

constexpr int BoxFace = 6; ///< a card that makes room in the slot of whoever takes it

// Reading

namespace MatchValues {

// Unwraps a value that was read, or throws with the source text, so that the log line names what
// did not fit.
template<class T> static T Given(std::optional<T> value, const Json &source) {
	if (!value) throw std::runtime_error("a match cannot have the value " + source.Write());
	return *std::move(value);
}

int Whole(const Json &value) { return Given(ReadInt(value.AsText()), value); }
float Number(const Json &value) { return Given(ReadFloat(value.AsText()), value); }

// The text "[3,5]" and the array [3,5] give the same result. The kind is checked after parsing, so
// text that holds an object is still refused where an array is wanted.
static Json Embedded(const Json &value, Json::Kind kind) {
	Json whole = value.IsText() ? Given(Json::Parse(value.Text()), value) : value;
	if (whole.Type() != kind) throw std::runtime_error("a match cannot have the value " + value.Write());
	return whole;
}

Json Object(const Json &value) { return Embedded(value, Json::Kind::Object); }
Json Array(const Json &value) { return Embedded(value, Json::Kind::Array); }

std::vector<int> IDs(const Json &value) {
	std::vector<int> ids;
	for (Json all = Array(value); const Json &id : all.Elements())
		if (auto number = ReadInt(id.AsText())) ids.push_back(*number);
	return ids;
}

// A missing flag throws instead of passing for false; otherwise whatever is not "0" counts as
// true.
static bool Flag(const Json &value) {
	if (value.IsNull()) throw std::runtime_error("a card lacks a flag");
	return value.AsText() != "0";
}

static bool TrueOrFalse(const Json &value) {
	std::string text = value.AsText();
	for (char &c : text) c = char(std::tolower(uint8_t(c)));
	if (text != "true" && text != "false") throw std::runtime_error("a player is neither online nor away");
	return text == "true";
}

} // namespace MatchValues

using namespace MatchValues;

static Card ReadCard(const Json &from) {
	auto card = std::make_shared<ThreeConsumerCard>();
	card->Layers = Whole(from["a"]);
	card->ID = Whole(from["b"]);
	card->Position_X = Number(from["c"]);
	card->Position_Y = Number(from["d"]);
	card->CardID = Whole(from["e"]);
	card->StateID = ThreeConsumerCardState(Whole(from["j"]));
	card->IsCanLook = Flag(from["f"]);
	card->IsUse = Flag(from["g"]);
	card->IsLock = Flag(from["h"]);
	card->IsOut = Flag(from["i"]);
	return card;
}

std::shared_ptr<ThreeConsumerOnline> ThreeConsumerOnline::GetMatchDataByJson(std::string_view userID,
                                                                             const Json &data) {
	try {
		auto match = std::make_shared<ThreeConsumerOnline>();
		match->matchID = Whole(data["id"]);
		// These values are not kept, but reading them makes a match without proper numbers there
		// fail as a whole.
		for (const char *unread : {"type", "state"}) (void)Whole(data[unread]);
		(void)Number(data["time"]);
		Json scene = Object(data["scene"]);
		match->level = Whole(scene["level"]);
		match->ReadBoard(Object(scene["pileOfCards"]));
		match->ReadUsers(userID, Array(scene["users"]));
		if (!match->self) throw std::runtime_error("the player has no part in this match");
		return match;
	} catch (const std::exception &error) {
		Log::Exception(error);
		return nullptr;
	}
}

void ThreeConsumerOnline::ReadBoard(const Json &piles) {
	for (auto &[layer, cards] : piles.Members()) {
		// The layer is a member name and so arrives as text; Whole turns "2" into key 2 and throws
		// on a name that is no number.
		Cards &pile = PileOfCards[Whole(Json(layer))];
		for (Json all = Array(cards); const Json &card : all.Elements()) pile.push_back(ReadCard(Object(card)));
	}
	PileOfCards.FindTopCard();
}

void ThreeConsumerOnline::ReadUsers(std::string_view selfID, const Json &all) {
	for (int others = 0; const Json &entry : all.Elements()) {
		Json from = Object(entry);
		auto user = std::make_shared<ThreeConsumerUser>();
		user->userID = Whole(from["userID"]);
		user->nickName = SensitiveWords::BlockSensitiveWords(from["nickName"].AsText());
		user->score = Whole(from["score"]);
		user->isSelf = AsText(user->userID) == selfID;
		// If the player comes second of three, the numbers are 1, 0, 2. MatchTable finds an
		// opponent's place by this number.
		user->number = user->isSelf ? 0 : ++others;
		user->cardList = Find(from["cardList"]);
		user->moveOutCard = Find(from["moveOutCard"]);
		// Entries that are not whole numbers are left out here, unlike most other values of a
		// player, which throw. GetFunctionTimes then gives 0 for such a tool.
		for (Json props = Object(from["prop"]); auto &[prop, uses] : props.Members())
			if (auto id = ReadInt(prop), left = ReadInt(uses.AsText()); id && left) user->propDic[*id] = *left;
		user->slotMaxNum = Whole(from["slotMaxNum"]);
		user->online = TrueOrFalse(from["online"]);
		if (user->isSelf) self = user;
		users.push_back(user);
	}
	// Needs the players too, since their moved-out cards are checked along with the board.
	CheckCardIsLook();
}

Cards ThreeConsumerOnline::Find(const Json &ids) const {
	Cards found;
	for (int id : MatchValues::IDs(ids))
		if (Card card = PileOfCards.GetCardByID(id)) found.push_back(card);
	return found;
}

std::shared_ptr<ThreeConsumerUser> ThreeConsumerOnline::GetUser(int userID) const {
	for (auto &user : users)
		if (user->userID == userID) return user;
	return nullptr;
}

int ThreeConsumerUser::GetFunctionTimes(int FunctionID) const {
	const int *left = propDic.Find(FunctionID);
	return left ? *left : 0;
}

// What the server tells

void ThreeConsumerOnline::PutInSlot(ThreeConsumerUser &user, const IDs &ids) {
	for (int id : ids) {
		Card card = PileOfCards.GetCardByID(id);
		if (!card) continue;
		card->IsUse = true;
		// An id that is told twice must not put the card into the slot a second time.
		if (Util::ArrayContain(user.cardList, card)) continue;
		if (card->CardID == BoxFace) {
			// The box is used up on the board but takes no place in the slot; it raises the limit
			// that IsCanPickUp checks.
			user.slotMaxNum = ThreeConsumerBase::RoomWithBox;
			continue;
		}
		ThreeConsumerGames::PutInSlot(user.cardList, card);
		// Moves are recorded for the player himself alone, as IsCanUsePropBtn looks at no one
		// else's.
		if (user.isSelf) user.OperationCards.push_back(card);
	}
}

void ThreeConsumerOnline::TakeOut(ThreeConsumerUser &user, const Card &card) {
	// The card leaves the recorded moves as well, so that one no longer in the slot does not count
	// as a move to take back.
	std::erase(user.OperationCards, card);
	std::erase(user.cardList, card);
}

void ThreeConsumerOnline::Expunged(ThreeConsumerUser &user, const IDs &ids) {
	for (int id : ids)
		if (Card card = PileOfCards.GetCardByID(id)) {
			// The card stays used and so does not return to the board. Unlike Withdraw and
			// MoveSlotCard, this does not ask whether the card is in the slot.
			card->IsUse = true;
			TakeOut(user, card);
		}
}

void ThreeConsumerOnline::Withdraw(ThreeConsumerUser &user, const IDs &ids) {
	for (int id : ids)
		if (Card card = PileOfCards.GetCardByID(id); card && Util::ArrayContain(user.cardList, card)) {
			// Clearing IsUse puts the card back where it lay. The check for the slot keeps an id
			// told twice, or a card of another player, from being freed.
			card->IsUse = false;
			TakeOut(user, card);
		}
}

void ThreeConsumerOnline::MoveSlotCard(ThreeConsumerUser &user, const IDs &ids) {
	for (int id : ids)
		if (Card card = PileOfCards.GetCardByID(id); card && Util::ArrayContain(user.cardList, card)) {
			card->IsUse = false;
			// IsOut marks that the card now lies with a player and not on the board; IsCanPickUp
			// then lets only its owner take it.
			card->IsOut = true;
			if (!Util::ArrayContain(user.moveOutCard, card)) user.moveOutCard.push_back(card);
			TakeOut(user, card);
		}
}

void ThreeConsumerOnline::Shuffle(ThreeConsumerUser &user, const Json &layers, int propCardID) {
	struct NewFace {
		Card card;
		int face, state;
	};
	// Whole throws on a bad record, and gathering first keeps the board from being left half
	// changed. Unknown ids are gathered as null and skipped below.
	std::vector<NewFace> faces; // all are read before the first changes
	for (Json all = Object(layers); auto &[layer, records] : all.Members())
		for (Json list = Array(records); const Json &record : list.Elements())
			faces.push_back({PileOfCards.GetCardByID(Whole(record["a"])), Whole(record["b"]), Whole(record["g"])});
	for (auto &[card, face, state] : faces)
		if (card) {
			card->CardID = face;
			card->StateID = ThreeConsumerCardState(state);
		}
	if (Card cause = PileOfCards.GetCardByID(propCardID)) cause->IsUse = true;
	// Moves from before the shuffle can no longer be taken back; TakeBack is refused until another
	// card is put in the slot.
	user.OperationCards.clear();
}

void ThreeConsumerOnline::CheckCardIsLook() const {
	PileOfCards.CheckCardIsLook();
	for (auto &user : users) CheckMoveOutCards(user->moveOutCard);
}

// What the player may ask for

bool ThreeConsumerOnline::IsCanPickUp(const Card &card) const {
	auto *face = card->Face();
	if (!face || (card->IsOut && !Util::ArrayContain(self->moveOutCard, card))) return false;
	if (face->card_type() == CardType::Normal) return int(self->cardList.size()) < self->slotMaxNum;
	if (face->card_type() != CardType::Prop) return false;
	if (face->effect() == CardEffect::Box) return self->slotMaxNum < ThreeConsumerBase::RoomWithBox;
	// Relies on the order of the CardEffect values: what lies from Shuffle to Fill, both included,
	// can be picked up.
	return face->effect() >= CardEffect::Shuffle && face->effect() <= CardEffect::Fill;
}

bool ThreeConsumerOnline::IsCanUsePropBtn(int type) const {
	switch (type) {
	case ThreeConsumerBase::ShuffleCards: return true;
	case ThreeConsumerBase::MoveOut: return !self->cardList.empty();
	case ThreeConsumerBase::TakeBack: return !self->OperationCards.empty() && !self->cardList.empty();
	case ThreeConsumerBase::FillUp: return SlotFaces(self->cardList, true).ToFill(0) > 0;
	default: return false;
	}
}

} // namespace ThreeConsumerGames
