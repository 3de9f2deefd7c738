#pragma once

#include "game/shop/offers/Recommend.h"

/// An item that the game service hands out again.
struct reissueUnitMsg {
	int type = 0, id = 0, num = 0;

	SAVED(type, id, num)
};

/// Several of them, and what the player is told.
struct reissueMsg {
	int id = 0; ///< 0 for one that comes only once anyway
	std::string info;
	Records<reissueUnitMsg> itemsJson;

	SAVED(id, info, itemsJson)
};

/// A newer version of the program.
struct VersionInfo {
	std::string version;
	std::string url;     ///< where to get it
	bool compel = false; ///< there is no going on without it

	SAVED(version, url, compel)
};

/// The game service's answer to the login of this run, and who is logged in. Never saved.
struct LoginCallBack {
	int reportType = 0;
	bool isNeedAuth = false; ///< logins and logouts are to be reported
	bool needReport = false;
	std::string email;
	std::string userID, access_token, openID; ///< sent with every request
	std::string unionID;
	std::string LastLoginTime, LastRecTime; ///< last login, and last backup on the server
	std::string todayOnlineTime;            ///< milliseconds
	int diamonds = 0;
	int savedDiamonds = -1; ///< in the piggy bank; -1 when the service has never heard of them
	std::string LoginID, PassWorld;
	std::string FileID;          ///< backup on the server; empty for none
	bool IsNeedDownFile = false; ///< that backup is not the one that the device knows
	bool IsNowGame = false;      ///< another account logged in: the device starts over
	std::string openIDWX, accessTokenWX;
	int bindingType = 0;
	bool IsOpenSpringGift = false;
	int FestivalID = 1;
	std::string tabNeed; ///< archive of tables to download
	bool HasShopList = false; ///< the answer told what the account owns
	Counts ShopList;          ///< products bought
	Records<reissueMsg> reissueList;
	recommendMsg recommend;
	fixedRecommendMsg fixedRecommend;
	::loginRecommendMsg loginRecommendMsg;
	std::shared_ptr<VersionInfo> versionInfo;
	bool taobaoIntoGame = false; ///< the device's saves are not checked against the account
	std::string androidVersionAppOpenID;
};
