#pragma once

#include "game/items/PropInfo.h"

/// What an advert of the request panel gives, by the type and the subject in `AdvertisementInfo`.
class AdvertRewards {
public:
	struct Given {
		enum View { Nothing, Items, Repair, Help } view = Nothing; ///< what there is to tell the player
		Records<PropInfo> items;
		int attribute = 0, amount = 0; ///< a lasting bonus that came with them
	};
	/// Counts the advert and grants all that it brings.
	static Given Grant();

	/// The items and the bonus for the so manieth advert; nothing beyond the track.
	static Given OfTrack(int adverts);
};
