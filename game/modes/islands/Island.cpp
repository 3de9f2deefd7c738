#include "game/modes/islands/Island.h"

#include "engine/base/Texts.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/net/SensitiveWords.h"
#include "game/net/requests/Payload.h"
#include "game/save/FileSaveData.h"
#include "game/save/TimeSystem.h"
#include "tables/island_def.h"

#include <algorithm>

namespace IslandsPlunder {

using NetServices::Payload;

double CalendarTime(const Json &milliseconds) {
	return std::min(milliseconds.Double() / 1000 + TimeSystem::ZoneAhead, TimeFormat::GetNowSecondsTime());
}

/// Null for none.
static Json Record(const Json &value) {
	Json read = Payload::Unquoted(value);
	return read.IsObject() ? read : Json();
}

bool Island::Init(const Json &json) {
	for (const char *member : {"id", "plunderUserID", "plunderTime", "occupyingUserID", "occupyStartTime"})
		if (!ReadDouble(json[member].AsText())) return false;
	id = json["id"].Int();
	channel = id / 1000;
	plunderUserID = json["plunderUserID"].Int();
	if (json.Has("plunderNickname"))
		plunderNickname = SensitiveWords::BlockSensitiveWords(json["plunderNickname"].AsText());
	plunderHead = json["head"].IsObject() ? json["head"] : Json();
	battleFormation = Record(json["battleFormation"]);
	if (json.Has("battleFormation")) stageData = Record(Record(battleFormation["userChallengeInfo"])["stageData"]);
	plunderTime = CalendarTime(json["plunderTime"]);
	occupyingUserID = json["occupyingUserID"].Int();
	occupyStartTime = CalendarTime(json["occupyStartTime"]);
	combat = json["combat"].Int(-1);
	if (json.Has("candidate")) candidate = Payload::ListIn(json["candidate"]);
	return true;
}

const CSV::island_def *Island::Row() const { return CSV::island_def::Find(id % 1000); }
std::string Island::Name() const { return Row() ? DescFormat::GetDesc(Row()->name()) : ""; }

bool Island::IsOwn() const {
	return IsHeld() && AsText(plunderUserID) == FileSaveData::Me->GSystem.LoginCallBack.userID;
}

double Island::ProtectionLeft() const {
	return Row() ? plunderTime + Row()->protect_time() * 60 - TimeFormat::GetNowSecondsTime() : 0;
}

bool Island::IsStayOver() const {
	return IsHeld() && Row() && TimeFormat::GetNowSecondsTime() > plunderTime + Row()->occupy_time() * 60;
}

bool Island::TakesCandidates() const {
	constexpr int ClosesBefore = 300; // seconds
	return IsHeld() && ProtectionLeft() >= ClosesBefore;
}

const Sprite *Island::GetStateSprite() const {
	if (!IsHeld()) return occupyingUserID == Nobody ? nullptr : LoadSprite::GetIslandsPlunder("Fight");
	std::string name = IsProtected() ? "Protect" : "Occupyed";
	return LoadSprite::GetIslandsPlunder(IsOwn() ? "Own" + name : name);
}

} // namespace IslandsPlunder
