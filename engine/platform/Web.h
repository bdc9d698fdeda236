#pragma once
#include "engine/platform/Reply.h"
#include <map>
#include <string>

struct WebRequest {
    std::string address;
    std::map<std::string, std::string> form; // posted when not empty
    double limit = 20; // seconds
    size_t mostBytes = 16 << 20; // a longer answer fails
};

// HTTP. Found: the body of a good answer. Absent: the server has no such thing. Failed: anything else.
class Web {
public:
    virtual ~Web() = default;
    virtual Reply<std::string> Send(const WebRequest& request) = 0;
    Reply<std::string> Get(const std::string& address) { return Send({ .address = address }); }
    virtual void Work() {} // once a frame
};

class WebClient : public Web {
public:
    explicit WebClient(Requests& requests);
    ~WebClient() override;
    Reply<std::string> Send(const WebRequest& request) override;
    void Work() override;

private:
    struct Transfer;
    Requests& m_Requests;
    void* m_Multi = nullptr;
    std::map<void*, std::unique_ptr<Transfer>> m_Transfers;
};
