#pragma once

#include "engine/scene/Task.h"

namespace PeakPVP {

/// Watches the connection of one who takes part, makes it anew, and finds out what he has missed. Too many losses on
/// one day end it.
class DisconnectObject {
public:
	static constexpr int maxDisconnectCount = 10;

	int disconnectCount = 0; ///< today

	/// In each frame.
	void CheckConnection();

private:
	void Disconnect();
	void Reconnect(int times);
	Task Synchronise(int left, int token);
	void HandleReconnect();
	void StillIn();

	bool disconnectIsEnroll = false;
	int disconnectDay = 0;
	bool isReconnecting = false, previousFrameIsConnected = false;
	bool toldOffline = false; ///< since the network was lost
	bool isCovering = false;  ///< with its own loading panel
	int disconnectSyncDataToken = 0;
	int stateWhenDisconnected = 0, eliminateWhenDisconnected = 0;
};

} // namespace PeakPVP
