#include "game/modes/museum/rewards/FreeDiamonds.h"

#include "game/app/Util.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/Payload.h"
#include "tables/free_diamonds.h"

namespace Museum {

using namespace NetServices;

/// The answer lies enciphered in the answer. A refusal is told; `then` gets the others.
static Callback Inside(std::function<void(const std::string &code, const Json &answer)> then) {
	return [then = std::move(then)](const Json &answer) {
		if (CodeOf(answer) != Codes::Done) return HttpRequest::ShowRefusalAsQuestion(answer);
		if (answer.Has("data"))
			then(CodeOf(Payload::Decipher(answer["data"].AsText())), Payload::Decipher(answer["data"].AsText()));
	};
}

static std::string Body(const Json &what, int score) {
	Json body = what;
	body.Set("score", score);
	for (auto &[name, value] : Payload::Filler().Members()) body.Set(name, value);
	return Payload::Encipher(body);
}

void FreeDiamonds::Claim(int id, int score, std::function<void(int diamonds)> then) {
	constexpr const char *TakenBefore = "11602";
	auto *row = CSV::free_diamonds::Find(id);
	if (!row) return then(0);
	ServicesDataMethod::ClaimFreeDiamonds(
	    Body(Json::Object().Set("type", row->type()).Set("id", row->receive_id()), score),
	    Inside([then = std::move(then)](const std::string &code, const Json &answer) {
		    if (code == Codes::Done) return then(answer["diamond"].Int());
		    if (code == TakenBefore) return then(0);
		    HttpRequest::ShowRefusalAsQuestion(answer);
	    }));
}

void FreeDiamonds::Claim(const std::vector<int> &ids, int score, std::function<void(int diamonds)> then) {
	constexpr int InLists = 2;
	Json numbers = Json::Array();
	for (int id : ids)
		if (auto *row = CSV::free_diamonds::Find(id); row && row->type() == InLists) numbers.Add(row->receive_id());
	if (numbers.Size() == 0) return then(0);
	ServicesDataMethod::ClaimFreeDiamondsList(
	    Body(Json::Object().Set("type", InLists).Set("IDList", numbers), score),
	    Inside([then = std::move(then)](const std::string &code, const Json &answer) {
		    code == Codes::Done ? then(answer["diamond"].Int()) : HttpRequest::ShowRefusalAsQuestion(answer);
	    }));
}

}
