#pragma once

#include "engine/base/Global.h"
#include "engine/base/Json.h"
#include "engine/scene/Component.h"

#include <optional>

/// Keeps the service's two offers in the login record up to date: the timed one, and the one that stays for a period.
/// An answer that comes while its offer is on the screen waits until that is closed.
class Recommendations : public Component {
public:
	static Global<Ref<Recommendations>> Me;
	void Created() override { Me = this; }
	void Frame() override;

	void UpdateRecommend();
	void UpdateFixedRecommend();
	void GetNewRecommend(int flag);

private:
	void TakeRecommend(const Json &answer);
	void TakeFixedRecommend(const Json &answer);
	void CacheSetToData();

	float timer = 0;
	bool ing = false, ing2 = false; ///< the timed offer, or the fixed one, has been asked for
	std::optional<Json> recommendCache, fixedRecommendCache;
};
