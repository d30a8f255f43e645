// A port of this machine, and the links that others open to it. What runs on them is the business of a
// class below: FrameServer for the hall's packages, WebServer for its web requests.
//
// It never blocks, so a test steps it in turn with the hall: `server.Update(0ms)`. A program that has nothing
// else to do waits on all its servers at once: `LinkServer::wait({&web, &community}, 1s)`.
#pragma once

#include <poll.h>

#include <chrono>
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "hall/platform/crypto/Bytes.h"

namespace localserver {

class LinkServer {
public:
    LinkServer();  // on a port that the system picks
    LinkServer(const LinkServer&) = delete;
    LinkServer& operator=(const LinkServer&) = delete;
    virtual ~LinkServer();

    std::uint16_t port() const { return port_; }

    void Update(std::chrono::milliseconds wait);
    static void wait(const std::vector<const LinkServer*>& servers, std::chrono::milliseconds time);

    void write(int client, SorvGame::BytesView bytes);  // as they are; they leave at the end of Update()
    void hangUp(int client);
    void hangUpAll();

    // Nobody is there: links break, and new ones are refused, until it listens again on the same port.
    void goDown();
    void comeBack();

    // Called each time before bytes leave: whatever they tell of must last by then.
    std::function<void()> beforeSending;

    // Hears why someone was hung up on.
    std::function<void(const std::string& why)> onRefusal;

protected:
    // Takes off the front what it can use; the rest comes again with more behind it.
    virtual void received(int client, SorvGame::Bytes& bytes) = 0;
    virtual void closed(int /*client*/) {}

    void refuse(int client, const std::string& why);
    bool isOpen(int client) const { return links_.contains(client); }

private:
    struct Link {
        SorvGame::Bytes received;
        SorvGame::Bytes unsent;
    };

    int bind();  // a socket, to our port once we have one
    std::vector<pollfd> watched() const;
    void accept();
    void read(int client);
    void flush(int client, Link& link) const;

    int place_ = -1;  // never listens: it keeps the port ours while nobody does
    int listener_ = -1;
    std::uint16_t port_ = 0;
    std::map<int, Link> links_;  // by descriptor
};

}  // namespace localserver
