#pragma once

#include "game/ui/GuideTarget.h"
#include "game/ui/dialogs/Dialog.h"

namespace CSV {
class artifact_show_def;
}

/// The room in which artifacts stand on show, two boxes to a page.
class ArtifactShowPanel : public Dialog<ArtifactShowPanel>, public GuideTarget {
public:
	void Init();
	Vec3 GetGuidePosition(int GuideID) const override;

	void Created() override;

private:
	void BeginGuide();
	void ShowBox(const CSV::artifact_show_def &box, NodeRef slot);
	void Turn(int pages);
	void OnClickItem(int slot);
	void InitUnLockUI();
	void InitArtifactPlayUI();
	void InitAddInfoUI();
	void OnClickUnLockTrueBtn();
	void OnClickArtifactPlayBtn();
	void OnClickAddInfoUI();
	void OnClose();
	const CSV::artifact_show_def *Box() const;

	int TagID = 1; ///< the page
	int ClickBoxID = 0;
};
