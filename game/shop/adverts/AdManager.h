#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Component.h"

#include <functional>
#include <memory>

class ADBase;

/// Plays rewarded adverts, through the host or through an advert SDK.
class AdManager : public Component {
public:
	static Global<Ref<AdManager>> Me;
	void Created() override;

	/// Chooses who plays them, when a game is first entered.
	static void InitAD();
	static bool AdIsReady(); ///< or on its way
	static void LoadAD();
	/// Shows one; the action runs when it was watched to its end.
	static void ShowAD(std::function<void()> watched);

private:
	void Hear(std::string_view message, std::string_view state);

	std::shared_ptr<ADBase> thisADBase;
};
