#pragma once

#include "engine/ui/Panel.h"

class HolidayExchange;

/// The counter at which the items of a festival are exchanged; empty while none is on. Part of DayAndWeekTaskPanel.
class ExchangePage : public Panel {
public:
	void InitExChange();
	/// What the screen is headed with.
	static std::string Title();

private:
	NodeRef CloneRow(const HolidayExchange &offer);
	static void ShowItems(const NodeRef &row, const HolidayExchange &offer);
	static void ShowState(const NodeRef &row, const HolidayExchange &offer);
	void OnClickExchangeBtn(const NodeRef &row, const HolidayExchange &offer);
};
