#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <memory>
#include <string>

class Json;
struct RankRow;

namespace Museum {

class MuseumRecord;
class OtherUserData;

/// How the player finds the museums of others, and visits them. Part of Museum.
class MuseumNeighbours {
public:
	/// All that is known of somebody's museum. It is asked for again when a part of it is too old.
	static void GetMuseumOtherUserData(int userID, std::function<void(const std::shared_ptr<OtherUserData> &)> then,
	                                   bool showLoading);
	/// Shows it on the museum's screen. Whoever leaves it is back where he was.
	static void OpenMuseumPanelByOtherUser(int userID);

	/// Puts the way there into a row of a rank list, unless it is the player's own.
	static void OfferVisit(const NodeRef &item, const RankRow &row);

	/// Players with museums, near the player's own strength.
	static void GetMuseumRecommendUser(std::function<void(const Json &users)> then);
	static void OpenMuseumRecommendPanel();
	/// Players whose names contain that. `then` gets "searchResult".
	static void SearchPlayer(const std::string &keyWord, std::function<void(const Json &data)> then);

	/// The fights of a museum, the player's own for -1.
	static void GetRecord(int userID, std::function<void(const std::shared_ptr<MuseumRecord> &)> then);

	/// Tells the owner of the museum on the screen that the player likes it: five others a day, each once.
	static void Like(std::function<void()> then);
};

}
