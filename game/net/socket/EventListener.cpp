#include "game/net/socket/EventListener.h"

#include "engine/base/Report.h"

#include <algorithm>

namespace NetServices {

static void Tell(Callback callback, const Json &push) {
	Guarded("a push of the game server", [&] { callback(push); });
}

void EventListener::Add(EventCode code, Callback callback) {
	if (callback) onEventCallbackDic.try_emplace(code, std::move(callback));
}

void EventListener::Remove(EventCode code) {
	onEventCallbackDic.erase(code);
	eventData.erase(code);
}

void EventListener::TellAll(const Json &push) const {
	for (const auto &[code, callback] : std::map(onEventCallbackDic)) Tell(callback, push);
}

void EventListener::Queue(const Json &push) {
	auto code = EventCode(push["eventType"].Int(-1));
	if (onEventCallbackDic.contains(code)) eventData[code].push_back(push);
}

void EventListener::HandOut() {
	for (auto &[code, pushes] : std::exchange(eventData, {})) {
		std::ranges::stable_sort(pushes, {},
		                         [](const Json &push) { return std::pair(push.Has("ot"), push["ot"].Int64()); });
		for (const Json &push : pushes)
			if (onEventCallbackDic.contains(code)) Tell(onEventCallbackDic.at(code), push);
	}
}

} // namespace NetServices
