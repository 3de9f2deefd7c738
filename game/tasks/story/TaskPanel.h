#pragma once

#include "game/tasks/story/TaskDetails.h"
#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

/// The player's tasks: the story on the first page, his lists of side tasks on the second.
class TaskPanel : public Dialog<TaskPanel>, public GuideTarget {
public:
	void Init(int TagID = 1);
	/// Shows a side task; from there the way back leads to the others.
	void InitSideTask(MainTaskInfo &task);

	void Created() override;
	void FirstFrame() override;
	void Frame() override;
	Vec3 GetGuidePosition(int GuideID) const override { return PositionOf(At("Ret")); }

private:
	void InitTaskInfo(MainTaskInfo &task);
	void InitSideTaskListTrans();
	void SetTags();
	void OnClickTag(NodeRef pressed);
	void OnClickTaskBtn();
	void OnClickRet();

	int NowTagID = 1;
	Ref<TaskDetails> details;
};
