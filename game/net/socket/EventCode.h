#pragma once

namespace NetServices {

/// What the game server pushes, and what players of a live match send each other.
enum class EventCode : int {
	ThreeConsumer_PickUp = 100,
	ThreeConsumer_Prop,
	ThreeConsumer_Shuffle,
	ThreeConsumer_Leave,
	ThreeConsumer_Add,
	ThreeConsumer_GetData,
	ThreeConsumer_MatchSuccess = 150,
	ThreeConsumer_Start,
	ThreeConsumer_End,
	ThreeConsumer_Maintain,
	peakPVP_PreparationCountDown = 2000,
	peakPVP_StartCountDown,
	peakPVP_ConfirmOnline,
	peakPVP_IntoBattleCountDown,
	peakPVP_IntoBattle,
	peakPVP_SyncBattle,
	peakPVP_Wheelbase,
	peakPVP_BattleEnd,
	peakPVP_TodayCompetitionEnd,
	peakPVP_Eliminate,
	peakPVP_EnrollUserTooLittle,
	peakPVP_TooFewParticipants,
	peakPVP_CompetitionEnd,
	Chat = 11000,
};

} // namespace NetServices
