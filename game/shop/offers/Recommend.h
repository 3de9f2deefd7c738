#pragma once

#include "game/save/Records.h"

/// A pack that the game service offers: a shop type and the row of its table.
struct recommendUnit {
	int type = 0, id = 0;
	int state = 0; ///< 0 not bought yet
	int limitType = 0, limitCount = 0;

	SAVED(type, id, state, limitType, limitCount)
};

/// The random offer of the login answer. Times are milliseconds since 1970.
struct recommendMsg {
	Records<recommendUnit> recommendPack;
	std::string recommendEndTime;
	std::string state;            ///< "0" runs, "1" is over
	std::string cd;               ///< milliseconds after its end until the next one is asked for
	std::string positionID = "1"; ///< row of recommend_shop_def: where its button stands

	SAVED(recommendPack, recommendEndTime, state, cd, positionID)
};

/// The offer that stays for a period.
struct fixedRecommendMsg {
	std::string startTime; ///< names the period
	std::string intervalTime;
	Records<recommendUnit> recommendPack;
	std::string positionID = "3";

	SAVED(startTime, intervalTime, recommendPack, positionID)
};

/// The offer at login.
struct loginRecommendMsg {
	Records<recommendUnit> recommendPack;
	std::string positionID = "2";

	SAVED(recommendPack, positionID)
};

/// One item of a pack on show.
struct recommendPackUnit {
	int type = 0, id = 0, count = 0;
	int mallType = 0, mallID = 0; ///< the good from which it comes
};

/// A pack as the offer screens show it.
struct recommendPack {
	int type = 0, id = 0, state = 0;
	Records<recommendPackUnit> recommendPackUnitList;
	int priceType = 0, price = 0, beforPrice = 0;
	std::string discount;
	int isShowDiscount = 0;
	int limitType = 0, limitCount = 0;
	std::string desc;
	int imageID = 0;
	bool isFirst = false;
	int flag = -1;
};

/// What the player saw and bought of the offer that stays for a period.
struct Recommend {
	std::string lastFixedUpdateTime;         ///< period of the offer last shown
	std::string purchasedFixedRecommendPack; ///< packs bought in it: type#id|type#id

	OrderedMap<int, OrderedMap<int, int>> recommendPakcSpriteID; ///< icon of each pack in this run, by type and id

	SAVED(lastFixedUpdateTime, (purchasedFixedRecommendPack, Key("purchasedFixedRecommendID")))
};
