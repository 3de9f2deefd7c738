#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

namespace CSV {
class role_def;
}

/// Who the new game's hero is: each role has a page with what he can do and where he comes from. Some have to be
/// bought first.
class SelectPeoplePanel : public Panel {
public:
	static Global<Ref<SelectPeoplePanel>> Me;
	void Created() override;
	void FirstFrame() override;

	int ClickUnitID = 0;     ///< the chosen role; 0 when there is none to choose
	std::string DigitalName; ///< the new hero's number, such as 523-8172

	/// Makes all pages anew. A role that has been bought meanwhile is open then.
	void InitUnitList();
	/// The page that is seen tells who is chosen.
	void SetScrollTips(int index);
	void UpdateTick();

	void OnClickBtn();
	void OnClickRet();
	void OnClickUnit(NodeRef button);
	void OnClickConfirmedTrue();
	void OnClickConfirmedFalse();

private:
	void AddUnit(const CSV::role_def &role);
	NodeRef Unit() const;
	bool IsLocked() const;
	void ShowArrows(int index);
};
