#pragma once

#include "engine/base/Json.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

namespace IslandsPlunder {

/// The sea with the islands of one channel, and the ways to all else of the mode. Opening it asks the game service,
/// which pays what finished stays have brought.
class IslandsPlunderMapPanel : public Dialog<IslandsPlunderMapPanel>, public GuideTarget {
public:
	/// Goes to another channel, if that is open.
	void OnClickChanenl(int channel);
	/// Asks for an island, and shows it.
	void OnClickIsland(int islandID);
	/// The name of a channel.
	static std::string ChannelName(int channel);

	void Created() override;
	void FirstFrame() override;
	void Frame() override;
	Vec3 GetGuidePosition(int GuideID) const override;

private:
	void BindMenu();
	void OnClickHonor();
	static void LoadRanking();
	void GetAllInfo(int changeChannel);
	void TakeInfo(const Json &answer);
	void UpdateIsland();
	void FetchCrews();
	void LookAgain();
	void ShowPetBtn(int channel);
	/// What opens unasked, one after the other: luck, what was paid, the ranking's reward, the guide or the channels.
	void OfferScreens();
	void OnClose() { LoadPanel::ClosePanel(node); }

	float untilUpdate = 0;
	double lastFetched = -100, lastAsked = 0; ///< in real seconds
	bool hasOfferedLuck = false;
	bool sharesNext = false; ///< once the ranking is there
};

} // namespace IslandsPlunder
