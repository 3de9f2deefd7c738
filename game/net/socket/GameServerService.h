#pragma once

#include "engine/net/SocketClient.h"
#include "game/app/Singleton.h"
#include "game/net/socket/EventListener.h"

namespace NetServices {

/// The connection to the game server: once for the login, and on demand for live matches, with their requests and
/// pushes. Everything is called back on the main thread.
class GameServerService : public Singleton<GameServerService> {
public:
	static void SetGAME_SERVER_HOST(std::string url) { GAME_SERVER_HOST = std::move(url); }
	static void CloseClient();

	/// Logs in at gate and connector, and makes the player if he is new. The callback gets the last answer, or a "code"
	/// that says what went wrong; after 8 s at the latest.
	void authEntry(int64_t uid, std::string token, Callback callback);

	/// Whether the game connection is up. That of the login does not count.
	bool Connected() const { return isConnectGameServer && pclient.IsConnected(); }
	/// Calls back with null when it is; else, perhaps after trying to make it, with an object that has the member
	/// "success" or "fail".
	void CheckConnect(bool isReconnecting, Callback callback);
	/// While this is on, the connection is given up after a minute.
	void TimedDisconnection(bool value);

	/// Sends a wrapped message. The callback gets the unwrapped answer, or null when none comes.
	void Request(Json message, Callback callback);

	void AddListener(const std::string &eventName, EventCode eventType, Callback callback);
	void AddListener(const std::string &eventName, const std::map<EventCode, Callback> &eventDic);
	void RemoveListener(const std::string &eventName, EventCode eventType);
	void RemoveListener(const std::string &eventName, const std::vector<EventCode> &eventList);
	bool isSyncData = true; ///< while it is off, the pushes of "onEvent" wait

	void Created() override;
	void Frame() override;

private:
	struct RequstObject {
		int requstID;
		Callback callback;
		float timer = 0; ///< seconds of game time in which the connection was up
	};

	/// Asks the gate for the connector's port and connects there. `refused` gets the gate's answer.
	void Dial(Json uid, std::function<void()> connected, Callback refused);
	void entry(const std::string &token, Callback callback);
	Task LogIn(int64_t uid, std::string token, Callback callback);

	void Reconnect();
	Task WaitForConenect(Callback callback);
	Task TryToConnect();
	Task ResetToken();
	void InitEvent();

	void Answer(const Json &message);
	void TimeOut();

	static Global<std::string> GAME_SERVER_HOST;
	static Global<Ref<GameServerService>> Me;
	SocketClient pclient;
	bool isConnectGameServer = false, reconnecting = false, needResetToken = false, needDisconnect = false;
	float disconnectTimer = 0;
	int requstID = 0;
	std::vector<RequstObject> requstObjectList;
	std::map<std::string, EventListener> eventListenerDic;
};

} // namespace NetServices
