#pragma once

#include "game/tasks/books/BookWatch.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

#include <memory>

/// The tasks of one scene with their rewards; those that are done are handed in here. Further tabs tell as much as is
/// known of the scene's riddles.
class SceneTaskPanel : public Dialog<SceneTaskPanel>, public GuideTarget {
public:
	/// Closes for a scene without tasks.
	void Init(int MapID);
	Vec3 GetGuidePosition(int GuideID) const override;
	void Created() override;
	void Frame() override;

private:
	void ShowHead(int title, int left, std::string right, std::string name, std::string hint);
	void InitTaskList();
	void AddRow(const std::shared_ptr<MainTaskInfo> &task);
	void InitTips();
	void InitEvent(int EventID);

	void OnClickTips(int TipsID);
	void OnClickTaskItem(MainTaskInfo &task);
	void OnClose();

	int _MapID = 0;
	BookWatch watch;
};
