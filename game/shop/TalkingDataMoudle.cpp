#include "game/shop/TalkingDataMoudle.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/RandomUtil.h"

std::string TalkingDataMoudle::CreateOrderID() {
	constexpr int64_t Ticks = 10'000'000;       ///< in a second
	constexpr int64_t UntilThen = 62135596800; ///< seconds from the year 1 to 1970
	return AsText((int64_t(Clock::LocalDate()) + UntilThen) * Ticks) + AsText(RandomUtil::Range(100000, 999999));
}
