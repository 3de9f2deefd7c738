// Turns the members of a request's row and the arguments of a call into the body that is sent.

#include "engine/base/Texts.h"
#include "game/app/BuildSettings.h"
#include "game/app/MainApp.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/login/accounts/AreaData.h"
#include "game/net/requests/Payload.h"
#include "game/net/requests/Request.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/files/FileEncryption.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"

#include <map>

namespace NetServices {

namespace {

constexpr size_t LongestReason = 16; ///< characters; the public key enciphers little
constexpr int WorldDay = 86400;

Json Head() {
	const SkinInfo &skins = *PlayerData::Me->THisSkinInfo;
	return Json::Object()
	    .Set("heroID", PlayerData::GetHero()->ID)
	    .Set("headRing", skins.HeroHeadFrameID)
	    .Set("skinID", skins.HeroSkinID);
}

/// The login, in the three orders in which requests have it.
const std::map<std::string_view, const char *> Groups = {
    {"login", "@userID @openId @access_token"},
    {"sender", "@userID @access_token @openId"},
    {"payer", "@access_token @openId @userID"},
};

// Functions, not values, so that each body gets the state at the moment when it is written.
const std::map<std::string_view, Json (*)()> Known = {
    {"userID", [] { return Json(Login().userID); }},
    {"openId", [] { return Json(Login().openID); }},
    {"access_token", [] { return Json(Login().access_token); }},
    {"unionId", [] { return Json(Login().unionID); }},
    {"openIDXM", [] { return Json(System().AndroidOpenID); }},
    {"platform", [] { return Json(MainApp::Me ? MainApp::Me->GetPlatformType() : 0); }},
    {"appid", [] { return Json(BuildSettings::Get("WeChatAppID")); }},
    {"diamonds", [] { return Json(FileSaveData::Me->GProperty.Diamond); }},
    {"existenceDay", [] { return Json(AsText(PlayerData::GetWorldInfo()->TheWorldTimeLong / WorldDay)); }},
    {"date", [] { return Json(Payload::Date()); }},
    {"head", Head},
};

/// What "name=…" can do to an argument. A null that comes of it leaves the member out.
const std::map<std::string_view, Json (*)(const Json &)> Changes = {
    {"cipher", [](const Json &object) { return object.IsNull() ? Json() : Json(Payload::Encipher(object)); }},
    {"text", [](const Json &value) { return Json(value.IsNull() ? "{}" : value.Write()); }},
    {"upper", [](const Json &text) { return Json(ToUpper(text.AsText())); }},
    {"short", [](const Json &text) { return Json(Substring(text.Text(), 0, LongestReason)); }},
};

// Reads the row's words from left to right and keeps a stack of the objects that are still open.
// With "a b{ c }" and the arguments 1 and 2, a=1 goes into the body, "b{" opens an empty object,
// c=2 goes into that, and "}" enciphers {"c":2} and puts the text into the body as b. Position and
// stack are not set back, so a writer serves for one body.
class BodyWriter {
public:
	BodyWriter(const Request::Arguments &arguments, const RequstToken *token) : arguments(arguments), token(token) {}

	// The last object is the body only when each bracket in the row has been closed.
	std::optional<std::string> Write(std::string_view members) {
		AddAll(members);
		return isFaulty ? std::nullopt : std::optional(objects.back().second.Write());
	}

private:
	// Arguments are used up in the order of the words; at() throws when the row asks for more than
	// the call has.
	const Json &Next() { return arguments.at(used++); }
	void Set(std::string_view name, Json value) { objects.back().second.Set(name, std::move(value)); }
	void SetAll(const Json &object) {
		for (const auto &[name, value] : object.Members()) Set(name, value);
	}

	void AddAll(std::string_view members) {
		for (const std::string &word : Split(members, " ")) Add(word);
	}

	// The brackets are tested as the last character for opening but as the whole word for closing,
	// so "a={}" is a member with an empty object as its value. Blanks part the words, so a JSON
	// value in a row cannot contain one.
	void Add(const std::string &word) {
		size_t equals = word.find('=');
		if (word == "_")
			Next();
		else if (word == "*")
			SetAll(Next());
		else if (word.front() == '@')
			AddKnown(word.substr(1));
		else if (word.back() == '{' || word.back() == '<')
			objects.emplace_back(word.substr(0, word.size() - 1), Json::Object());
		else if (word == "}" || word == ">")
			Seal(word == ">");
		else if (equals != word.npos)
			AddGiven(word.substr(0, equals), word.substr(equals + 1));
		else
			Set(word, Next());
	}

	// A group is expanded by AddAll into words that come back here. A token that the call does not
	// have leaves its member out, while a name that Known lacks throws.
	void AddKnown(const std::string &name) {
		if (Groups.contains(name)) return AddAll(Groups.at(name));
		if (name == "filler") return SetAll(Payload::Filler());
		if (name == "area")
			return Set("openId", AreaData::Instance->openID), Set("access_token", AreaData::Instance->access_token);
		if (name != "token") return Set(name, Known.at(name)());
		if (token) Set(name, token->Token());
	}

	// "$" takes an argument by its place and does not move on: "a b=$0" sends the first one under
	// both names. A name in Changes uses up the next argument, and anything else must be JSON,
	// which uses up none. So "a=null" adds no member.
	void AddGiven(const std::string &name, const std::string &how) {
		if (how.front() == '$') return Set(name, arguments.at(size_t(ToInt(how.substr(1)))));
		Json value = Changes.contains(how) ? Changes.at(how)(Next()) : Json::Parse(how).value();
		if (!value.IsNull()) Set(name, std::move(value));
	}

	// The object leaves the stack before Set, so that its sealed text lands in the one around it.
	// An empty text means that enciphering failed: the writing goes on, but Write then returns
	// nothing and Exchange reports the failure instead of posting.
	void Seal(bool withPublicKey) {
		auto [name, object] = std::move(objects.back());
		objects.pop_back();
		std::string sealed = withPublicKey ? FileEncryption::EncryptByRSA(object.Write()) : Payload::Encipher(object);
		isFaulty |= sealed.empty();
		Set(name, std::move(sealed));
	}

	const Request::Arguments &arguments;
	const RequstToken *token;
	size_t used = 0;
	std::vector<Json::Member> objects{{"", Json::Object()}}; ///< the body, and what is being written inside it
	bool isFaulty = false;
};

} // namespace

std::optional<std::string> Request::Body(const Arguments &arguments, const RequstToken *token) const {
	return BodyWriter(arguments, token).Write(members);
}

} // namespace NetServices
