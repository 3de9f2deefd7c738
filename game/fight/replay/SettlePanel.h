#pragma once

#include "engine/ui/Panel.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/records/FightProgress.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/save/Records.h"

#include <functional>
#include <map>
#include <string>

struct PropInfo;

/// Base of the screens after a formation fight, which layouts fill with <settlement>: the spoils of a win, or after a
/// loss the ways to get stronger, and the report. They only show; what a fight changes is done by the mode's rules.
class SettlePanel : public Panel {
public:
	void Created() override;
	/// Closes this and the fight screen.
	virtual void OnClose();

	/// Why a fight is lost though some of the own side still stand: its rounds are over. Else empty.
	static std::string RoundsAreOver(const NewFightData &data);

protected:
	/// The apply_page of their rows in jump_page_def, and how many are offered.
	struct Links {
		int page, most;
	};
	static constexpr Links LinksOfIsland{1001, 3}, LinksOfChallenges{1002, 4}, LinksOfExpeditions{1003, 1};

	/// What the report is opened with.
	struct Fought {
		int result = FightProgress::Won, layer = 0;
		std::shared_ptr<NewFightData> data;
		NewFightType type = NewFightType::其他;
		bool IsWon() const { return result == FightProgress::Won; }
	};

	/// Without the name of a level, the lines about it are left out.
	void ShowWin(const std::string &level, const Records<PropInfo> &rewards);
	void ShowLoss(const std::string &level, Links links);
	/// Shows one of the buttons that only some modes have, or gives one another meaning.
	void Offer(std::string_view path, int word, std::function<void()> handler);
	void CloseWithFight();

	Fought fought;
	bool mayBringMore = false; ///< an answer is still under way, perhaps with spoils

private:
	void ShowView(const char *name, int title, int saying, int verdict, int heading, const std::string &level);
	/// A view with nothing below its words ends there, or it would look unfinished.
	void SetHeight(const std::string &name, bool hasMore);
	void OnClickLookBtn();

	std::map<std::string, float> wholeHeights; ///< of the views, from the layout
};
