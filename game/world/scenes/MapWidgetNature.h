#pragma once

#include "game/modes/expedition/Coordinate.h"
#include "game/save/Records.h"

/// The pyramid under repair.
struct PyramidData {
	int id = 0;
	int RepairProgress = 0;     ///< in percent
	int RepairPointID = 0;      ///< row of repair_the_pyramid
	double RepairStartTime = 0; ///< real second; 0 when no repair runs

	SAVED(id, RepairProgress, RepairPointID, RepairStartTime)
};

/// How far the player is with the puzzle of a map widget.
struct PuzzleProgress {
	bool IsLoadStartPlot = false, IsLoadEndPlot = false; ///< the plots have played
	bool IsFinish = false, ProofBlockIsFinish = false;
	double ScrapePara = 0;    ///< cleaned part of a dusty picture, 0 to 1
	int InitialPara = 0;      ///< its points that were clean from the start
	double MaxScrapePara = 0; ///< part that may be cleaned so far; tools raise it
	int PutOnIndex = 0;       ///< items put in so far
	std::vector<PicturePoint> ScrapePoint;
	std::vector<std::string> PutOnDataList;
	std::vector<int> ProofBlockOptions, GetRewardIDs;
	PyramidData pyramidData;

	SAVED(IsLoadStartPlot, IsLoadEndPlot, IsFinish, ProofBlockIsFinish, ScrapePara, InitialPara, MaxScrapePara,
	      PutOnIndex, ScrapePoint, PutOnDataList, ProofBlockOptions, GetRewardIDs, pyramidData)
};

/// The state of one thing on a map that can be tapped; its row in part_respond_event_def has the same id.
class MapWidgetNature {
public:
	bool IsClicked = false, IsDrop = false, IsUnLock = false;
	int NowEvent = 0, NowLevel = 0;
	int ID = 0, x = 0, y = 0;
	std::string UseTime = "0"; ///< world second of the last use
	double RealUseTime = 0;    ///< real second of the last use; speeding up moves it back
	int Lv = 0;
	/// Day, week and month of the last refresh of the merchant's goods here.
	int UpdateShopDay = 0, UpdataShopWeek = 0, UpdataShopMonth = 0;
	Counts ShopBuyTimes;   ///< by goods id
	Counts PaintRecodeDic; ///< progress of a painting
	std::vector<int> HintedClues; ///< found by hints in a picture that is not solved yet
	PuzzleProgress puzzleProgress;
	int finishTimes = 0;
	int UseTimes = 1; ///< begins at 1 and grows each time it is renewed

	std::vector<Coordinate> placeBox, roundBox; ///< cells of a grid map that it covers, and those around

	/// Whether it is in use or used up. Setting it while the world's clock runs is reported to the statistics.
	bool IsUse() const { return isUse; }
	void SetIsUse(bool use);

private:
	bool isUse = false;

public:
	SAVED(IsClicked, IsDrop, IsUnLock, NowEvent, NowLevel, ID, x, y, (isUse, Key("IsUse")), UseTime, RealUseTime, Lv,
	      UpdateShopDay, UpdataShopWeek, UpdataShopMonth, ShopBuyTimes, PaintRecodeDic, puzzleProgress, finishTimes,
	      UseTimes, (HintedClues, UnlessEmpty))
};
