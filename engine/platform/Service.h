#pragma once
#include "engine/platform/Reply.h"

// How a service answers. Players only meet the first; tests choose.
enum class Conduct { Answer, Refuse, Fail, StaySilent };

// Base of the services outside the program. Each works without a network or an account: it answers by itself, from a
// folder where it has to remember anything. One that reaches a real provider takes the place of its class.
class Service {
public:
    explicit Service(Requests& requests)
        : m_Requests(requests)
    {
    }
    Service(const Service&) = delete;

    Conduct m_Conduct = Conduct::Answer;

protected:
    template <class T> Reply<T> Respond(Answer<T> answer, Requests::Options options = {}, double after = 0) const
    {
        auto reply = Reply<T>::Open(m_Requests, options);
        if (m_Conduct == Conduct::Answer)
            reply.Give(std::move(answer), after);
        else if (m_Conduct == Conduct::Refuse)
            reply.Give({ Outcome::Absent }, after);
        else if (m_Conduct == Conduct::Fail)
            reply.Give({ Outcome::Failed }, after);
        return reply;
    }
    template <class T> Reply<T> Respond(T value, Requests::Options options = {}, double after = 0) const
    {
        return Respond(Answer<T> { Outcome::Found, std::move(value) }, options, after);
    }
    Reply<Nothing> Succeed(Requests::Options options = {}, double after = 0) const
    {
        return Respond(Nothing(), options, after);
    }
    static std::string NewId(); // that nobody can guess

    Requests& m_Requests;
};
