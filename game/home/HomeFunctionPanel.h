#pragma once

#include "game/world/OpenMap.h"

class YardObjects;
struct FunctionBuild;

/// The home: a picture that can be dragged, with the buildings that do something and the way out to the world map. What
/// else stands there is looked after by YardObjects and VisitorFigures. `Me` says whether the player is here.
class HomeFunctionPanel : public Dialog<HomeFunctionPanel, OpenMap> {
public:
	/// Shows the home in its skin, or in the present season.
	void SetHomeMap();
	/// Draws all buildings anew.
	void InitBuildList();
	/// Where the building of a device type stands, or with 8 the defence tower; (-1, -1) for one that is not drawn.
	Vec3 GetBuildPostion(int type) const;
	Vec3 GetGuidePosition(int GuideID) const override;

	// For the features whose things stand in the yard
	void SetArtifactRedPoint();
	void UpdateEggImage();
	void ResetBillboardSkill();
	/// The red dot of the tombstone, when a box of a dead hero has come to wait there.
	void ShowDeadTombstone(bool isShow);

	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	enum class PerspectiveType { Default, Dead };
	void PerspectiveAdjustment(PerspectiveType type);
	void ShowGuidesBillboard();
	void CloneBuildItem(int index, const FunctionBuild &build);
	NodeRef ItemOf(int deviceType) const;
	void OnClickFunctionBuild(int BuildID);
	void OnClickExport();
	Task WaitForFreeScreen();

	NodeRef picture, buildings;
	Vec2 shownFor; ///< the canvas for which the picture was placed
	Ref<YardObjects> yard;
};
