#pragma once

#include "engine/base/Json.h"
#include "game/app/Singleton.h"

#include <functional>
#include <string>

namespace PeakPVP {

/// The door to the tournament: past champions, what happens next, and the buttons to all else.
class PeakPVPPanel : public Singleton_Simple<PeakPVPPanel> {
public:
	bool isLoading = false;

	/// From home, whatever is known of the cup.
	static void Enter();
	void Init(std::function<void()> callback);
	void InitContent();
	void InitRightButton();
	/// The service is closed.
	void Maintain();
	void Close();
	void Close_External();

	void Created() override;
	void Frame() override;

private:
	void TakeInfo(const Json &answer);
	void InitHonor();
	void ShowChampion(int place, const Json &entry);
	void ClaimRewards();
	void CloseAfter(std::string text);
	static std::string HintText();

	std::function<void()> closeCallback;
	float updateHintTextTimer = 0;
	bool IsShowDailyBuff = false; ///< the buffs of the day have been offered
};

} // namespace PeakPVP
