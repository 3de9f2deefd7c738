#include "game/login/channels/Channels.h"

#include "game/app/Util.h"

namespace {

struct Entry {
	std::string_view platform;
	const ComponentType &(*type)();
	bool (*present)();
	const char *exitMethod; ///< of the host; none where the game asks itself
};

template<class T> constexpr Entry Of(std::string_view platform, const char *exitMethod = nullptr) {
	return {platform, TypeOf<T>, [] { return bool(T::Me); }, exitMethod};
}

constexpr Entry Entries[] = {
    Of<Android_Oppo>("OPPO", "ExitGame"), Of<Android_Vivo>("VIVO", "QuitGame"),
    Of<Android_MI>("MI", "QuitGame"),     Of<Android_YYB>("YYB"),
    Of<Android_360>("360", "doSdkQuit"),  Of<Android_Baidu>("BAIDU", "ExitGame"),
    Of<Android_UCSA>("UCSA", "QuitGame"), Of<Android_Huawei>("HUAWEI"),
    Of<Android_Honor>("HONOR"),
};

const Entry *Find(std::string_view platform) {
	for (const Entry &entry : Entries)
		if (entry.platform == platform) return &entry;
	return nullptr;
}

} // namespace

const ComponentType *FindChannel(std::string_view platform) {
	const Entry *entry = Find(platform);
	return entry ? &entry->type() : nullptr;
}

bool ExitThroughChannel(std::string_view platform) {
	const Entry *entry = Find(platform);
	if (!entry || !entry->exitMethod) return false;
	if (entry->present()) Util::Communication(entry->exitMethod);
	return true;
}
