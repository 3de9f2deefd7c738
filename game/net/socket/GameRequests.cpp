#include "game/net/socket/GameRequests.h"

#include "engine/net/Wrapping.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/Payload.h"
#include "game/save/FileSaveData.h"

namespace NetServices {

static std::string GetConfusionString() {
	constexpr std::string_view Characters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
	std::string filler(Wrapping::FillerLength, 0);
	for (char &character : filler) character = Characters[size_t(RequstToken::Draw(0, Characters.size()))];
	return filler;
}

Json GameRequests::FormatRequstData(Json message) {
	if (!message.Has("__date__")) message.Set("__date__", Payload::Date());
	return Wrapping::Wrap(message, GetConfusionString());
}

std::optional<Json> GameRequests::FormatRespondData(const Json &message) { return Wrapping::Unwrap(message); }

bool GameRequests::IsUnheard(const Json &answer) { return answer.IsNull() || CodeOf(answer) == Codes::Broken; }

/// Without a connection an answer that there is none comes at once.
static Task AfterAPause(std::function<void()> then) {
	co_await RealSeconds(1);
	then();
}

void GameRequests::Send(int requestCode, Members members, Callback callback, int times) const {
	if (!requestMethod) return;
	Json body = Json::Object().Set("requestCode", requestCode).Set("userID", FileSaveData::UserID());
	if (members) members(body);
	requestMethod(FormatRequstData(std::move(body)), [=, this](const Json &answer) {
		if (IsUnheard(answer) && times > 1)
			GameHttpService::Instance->Run(AfterAPause([=, this] { Send(requestCode, members, callback, times - 1); }));
		else if (callback)
			callback(answer);
	});
}

} // namespace NetServices
