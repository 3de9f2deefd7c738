#pragma once

#include "game/world/OpenMap.h"

class MapWidgets;
class SceneButtons;
class SceneHerds;
class SceneSnares;
class SceneTaskStrip;
struct HerdTeam;

/// The volcanic island: one large picture with all nine scenes. What stands in a scene is there once the scene before
/// it is passed. Everything on it is done by the same components as in the scenes of the main island.
class VolcanicIslandMapPanel : public Dialog<VolcanicIslandMapPanel, OpenMap> {
public:
	void Created() override;
	void FirstFrame() override;
	void Frame() override;

	void SetWidgetIDList() override;
	void InitWidgetList() override;
	void InitEventList() override;
	std::optional<Vec3> GetWightPostion(int ID) const override;
	std::optional<Vec3> GetMonsterPostion(int eventID, int monsterID, bool isLocalPosition) const override;
	bool UseSpecialProp(int type, int id) override;

	void InitTaskData() override;
	void SetTaskRedPoint() override;
	void ShowPassUI(int scene) override;

private:
	void SetStartPosition();
	/// Passes what is done, scene after scene.
	void ScenePassHint();
	void AddPatch();
	void OnClickWidget(int id);
	void ResetWidgetName();
	Task WaitSceneOverload();

	NodeRef map;
	Ref<MapWidgets> widgets;
	Ref<SceneHerds> herds;
	Ref<SceneSnares> snares;
	Ref<SceneTaskStrip> strip;
	Ref<SceneButtons> buttons;
	bool updateCase = false; ///< events are looked at in every other frame
};
