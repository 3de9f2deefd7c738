#pragma once

#include "engine/ui/Panel.h"

/// Covers the screen while a request is under way. Whoever sends opens it by name, and whoever gets the answer closes
/// it. When nobody does, it says so in the end, and a tap takes it away; but not while something is being paid or won.
/// The world waits as soon as there is something to read, for nobody can look after his hero meanwhile.
class LoadingPanel : public Panel {
public:
	static float World();
	/// While what it returns lives, nobody gets past the panel. For what is asked outside the facade, and would be done
	/// although he had gone on without the answer.
	static std::shared_ptr<void> Hold();

	void Created() override;
	void Frame() override;
	void OnClose();

private:
	bool IsSeen() const;

	Ref<Text> Desc;
	std::string PointDesc;
	double WaitST = 0, PointST = -1; ///< real seconds
	bool IsFail = false;
};
