/*
 * Asks the game service for free diamonds and hands the number that came to a callback. Both
 * claims look up table rows first and call back with 0 at once when there is nothing to ask for.
 * The request is enciphered with the score and filler fields, and the held total is corrected
 * before the callback runs. An answer that is null or cannot be deciphered ends without the
 * callback.
 */
#include "game/modes/museum/rewards/FreeDiamonds.h"

#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/Payload.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameProperty.h"
#include "tables/free_diamonds.h"

#include <algorithm>

namespace Museum {

using namespace NetServices;

/// The answer lies enciphered in the answer.
static void Ask(Request row, Json what, int score, std::function<void(const std::string &code, int diamonds)> then) {
	what.Set("score", score);
	Json filler = Payload::Filler();
	for (auto &[name, value] : filler.Members()) what.Set(name, value);
	auto answered = [then = std::move(then)](const Json &answer) {
		if (answer.IsNull()) return;
		// Two codes are checked: this one tells whether the request as a whole went through, the
		// one inside the deciphered data whether the claim did.
		if (CodeOf(answer) != Codes::Done) return HttpRequest::ShowRefusalAsQuestion(answer);
		Json inside = Payload::Decipher(answer["data"].Text());
		if (inside.IsNull()) return;
		// With 100 held, a total of 150 and 30 new, held becomes 120, and `then` brings it to 150.
		int diamonds = std::max(inside["diamond"].Int(), 0), &held = FileSaveData::Me->GProperty.Diamond;
		// `then` adds what has come now; what came with a lost answer is there already.
		if (inside.Has("diamonds")) held = std::max(inside["diamonds"].Int() - diamonds, 0);
		then(CodeOf(inside), diamonds);
	};
	HttpRequest{.row = row, .arguments = {Payload::Encipher(what)}, .callback = answered, .purpose = "museum rewards"}
	    .Start();
}

void FreeDiamonds::Claim(int id, int score, std::function<void(int diamonds)> then) {
	static constexpr std::string_view TakenBefore = "11602";
	auto *row = CSV::free_diamonds::Find(id);
	if (!row) return then(0);
	Ask(Requests::ClaimFreeDiamonds, Json::Object().Set("type", row->type()).Set("id", row->receive_id()), score,
	    [then = std::move(then)](const std::string &code, int diamonds) {
		    // Taken before counts as success, so the caller can still hand out the rest of the
		    // reward.
		    if (code == Codes::Done || code == TakenBefore) return then(diamonds);
		    HttpRequest::ShowRefusalAsQuestion(Json::Object().Set("code", code));
	    });
}

void FreeDiamonds::Claim(const std::vector<int> &ids, int score, std::function<void(int diamonds)> then) {
	constexpr int InLists = 2;
	Json numbers = Json::Array();
	for (int id : ids)
		if (auto *row = CSV::free_diamonds::Find(id); row && row->type() == InLists) numbers.Add(row->receive_id());
	if (numbers.Size() == 0) return then(0);
	Ask(Requests::ClaimFreeDiamondsList, Json::Object().Set("type", InLists).Set("IDList", numbers), score,
	    [then = std::move(then)](const std::string &code, int diamonds) {
		    if (code == Codes::Done) return then(diamonds);
		    HttpRequest::ShowRefusalAsQuestion(Json::Object().Set("code", code));
	    });
}

}
