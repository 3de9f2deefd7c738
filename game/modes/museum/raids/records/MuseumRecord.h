#pragma once

#include "game/modes/museum/reports/MuseumRules.h"

#include <optional>

namespace CSV {
class museum_plunder_assessment;
}

namespace Museum {

/// What is written down of a museum's fights: those that its owner began, those that he suffered, and those of his
/// team.
class MuseumRecord {
public:
	struct Record {
		int userID = 0; ///< the other side
		std::string nickName;
		int star = 0;
		Plunder plunderInfo;
		int64_t time = 0; ///< the service's millisecond; no other record has the same
		double rewardMultiple = 1;
		Plunder avengedPlunder; ///< what the player had lost by the raid for which this one was the revenge
		int revengePara = 0;    ///< percent of that which came back
		std::optional<int> intrusionIntegral; ///< the reader's points by it; older records leave them to the row

		/// What the raider got: what such a raid brings, and the plunder.
		Records<PropInfo> Goods(bool isPlunderOnly = false) const;
		/// So many percent of the plunder: what a revenge for this raid wins back.
		static Records<PropInfo> Regained(Plunder lost, int percent);
		/// False, and nothing changed, when something is missing.
		bool Init(const Json &record);
	};
	struct TeamRecord : Record {
		enum Type { Led = 1, Suffered = 2, Followed = 3 }; ///< a share of the last kind waits to be taken
		int type = 0;
		int teammateUserID = 0;
		std::string teammateNickName;
		int rewardPercent = 0; ///< of the one who led

		/// The share of who reads it.
		int OwnPercent() const { return type == Followed ? 100 - rewardPercent : rewardPercent; }
		/// Who was taken along has a share of the plunder alone.
		Records<PropInfo> OwnGoods() const;

		bool Init(const Json &record);
	};

	explicit MuseumRecord(bool isMine = true) : isMine(isMine) {}

	bool isMine;
	Records<Record> intrusionRecordList, defenseRecordList;
	Records<TeamRecord> teamRecordList;
	std::shared_ptr<Record> currentRecord; ///< for which the player takes revenge
	int64_t time = 0;                      ///< second of the game's clock at which they were read
	bool isInit = false;

	/// What a raid of so many stars is worth; null when no row says it.
	static const CSV::museum_plunder_assessment *Assessment(int stars);
	/// What a raid of so many stars brings beside the plunder.
	static Records<PropInfo> FixedGoods(int stars);

	/// Reads the lists that the answer has.
	void Init(const Json &records);
	void InitTeamRecord(const Json &records);
	/// Null for one that cannot be read.
	std::shared_ptr<Record> AddIntrusionRecord(const Json &record);
	std::shared_ptr<TeamRecord> AddTeamRecord(const Json &record);
	/// Those of others are read once.
	bool NeedUpdate() const;
};

}
