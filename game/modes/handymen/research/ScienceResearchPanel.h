#pragma once

#include "game/ui/dialogs/Dialog.h"

struct ProjectsSystem;

/// Where research is chosen: a project, one of its tasks or its advance, and the scientists who do it.
class ScienceResearchPanel : public Dialog<ScienceResearchPanel> {
public:
	void Init();
	/// Lets a scientist work in the place that was tapped last.
	void PlaceHandyMan(int scientist);

	void Created() override;
	void Frame() override;

private:
	void ShowProject();
	void ChooseTask();
	void ShowWork();
	void ShowTask();
	void ShowAdvance();
	void ShowResearchers();
	void OnClickProject(int index);
	void OnClickResearcher(int place);
	std::optional<int> TaskBeside(int step) const;
	void TurnTo(int step);
	void OnClickTrue();

	std::shared_ptr<ProjectsSystem> project;
	int ClickProjectItem = 0, ClickTaskID = 0, ClickResearchRaic = 0; ///< task 0 is the advance
};
