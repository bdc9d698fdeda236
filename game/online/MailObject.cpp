/*
 * Turns letters and their translated texts into JSON and back. EachMember lists the names and
 * members of a record once, and ReadRecord and WriteRecord both go through it, so the two
 * directions can't drift apart. In reading, a Take overload judges each value by its type, and one
 * bad value spoils the whole record. The list functions on top keep an unreadable entry from
 * spoiling its neighbours, and carry it over when the list is written again.
 */
#include "game/online/MailObject.h"
#include "engine/base/Names.h"
#include "game/core/TimeUtility.h"
#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;

namespace {

// The members in the order in which they are written.
template <class Mail, class Visit>
    requires std::same_as<std::remove_const_t<Mail>, MailObject>
void EachMember(Mail& mail, Visit visit)
{
    visit("mailId", mail.mailId);
    visit("senderId", mail.senderId);
    visit("senderName", mail.senderName);
    visit("recipientId", mail.recipientId);
    visit("rewardType", mail.rewardType);
    visit("rewardTechnicalName", mail.rewardTechnicalName);
    visit("rewardAmount", mail.rewardAmount);
    visit("expiryTimestamp", mail.expiryTimestamp);
    visit("messageId", mail.messageId);
    visit("status", mail.status);
    visit("message", mail.message);
    visit("language", mail.language);
}

template <class Texts, class Visit>
    requires std::same_as<std::remove_const_t<Texts>, MailLocalisationObject>
void EachMember(Texts& texts, Visit visit)
{
    visit("messageId", texts.messageId);
    visit("EN", texts.EN);
    visit("JA", texts.JA);
    visit("ZH", texts.ZH);
    visit("ZHTW", texts.ZHTW);
    visit("KO", texts.KO);
    visit("ID", texts.ID);
    visit("created", texts.created);
}

// ---- Reading: whether the value makes sense. None at all stands for an empty one.

bool Take(const Json& value, std::string& text)
{
    if (value.is_string())
        text = value.get<std::string>();
    return value.is_string() || value.is_null();
}

// The value must survive the cast: 3000000000 in a 32-bit int comes back as another number and is
// refused, as are 1.5 and true. Null gives 0.
template <std::integral Number> bool Take(const Json& value, Number& number)
{
    int64_t whole = value.is_number_integer() ? value.get<int64_t>() : 0;
    number = Number(whole);
    return number == whole && (value.is_number_integer() || value.is_null());
}

template <class E>
    requires std::is_enum_v<E>
bool Take(const Json& value, E& member) // by its name or its number
{
    if (value.is_string()) {
        auto found = EnumFromName<E>(value.get_ref<const std::string&>());
        member = found.value_or(E());
        return found.has_value();
    }
    int number = 0;
    bool isNumber = Take(value, number);
    member = E(isNumber ? number : 0);
    // A number counts only if the enum has a name for it: as a status, 2 is CLAIMED, while 7 is
    // refused.
    return isNumber && number >= 0 && !EnumName(member).empty();
}

template <class Record> std::optional<Record> ReadRecord(const Json& json)
{
    Record record;
    bool isGood = json.is_object();
    EachMember(record, [&](const char* name, auto& member) {
        auto value = json.find(name);
        // A missing name leaves the member's default. After the first bad value nothing more is
        // taken.
        isGood = isGood && (value == json.end() || Take(*value, member));
    });
    return isGood ? std::optional(std::move(record)) : std::nullopt;
}

// ---- Writing

template <class Record> Json WriteRecord(const Record& record)
{
    Json json;
    EachMember(record, [&]<class T>(const char* name, const T& member) {
        if constexpr (std::is_enum_v<T>)
            json[name] = std::string(EnumName(member));
        else
            json[name] = member;
    });
    return json;
}

std::string ToText(const Json& json)
{
    // Bytes that are no valid UTF-8 are replaced, since dump would otherwise throw on them.
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

}

bool MailObject::IsLive() const
{
    return int64_t(TimeUtility::GetCurrentUnixTimestamp()) < expiryTimestamp;
}

std::optional<MailList> ReadMailList(const std::string& text)
{
    MailList letters;
    // No text means no letters yet, unlike text that is no array, for which the optional stays
    // empty.
    if (text.empty())
        return letters;
    Json json = Json::parse(text, nullptr, false);
    if (!json.is_array())
        return {};
    for (const auto& each : json)
        if (auto mail = ReadRecord<MailObject>(each))
            letters.push_back(std::move(*mail));
    return letters;
}

std::string WriteMailList(const MailList& letters, const std::string& former)
{
    Json json = Json::array();
    for (const auto& mail : letters)
        json.push_back(WriteRecord(mail));
    // Of the former list only what ReadRecord refuses is copied. With A, a broken entry and B
    // before, and only A in letters, the result is A and the broken entry; B can be read, so its
    // absence counts as removal.
    if (Json old = Json::parse(former, nullptr, false); old.is_array())
        std::ranges::copy_if(
            old, std::back_inserter(json), [](const Json& each) { return !ReadRecord<MailObject>(each); });
    return ToText(json);
}

const std::string& MailLocalisationObject::GetLocalizedMessage(LanguageEnum language) const
{
    return InLanguage(language, EN, JA, ZH, ZHTW, KO, ID);
}

std::optional<MailLocalisationObject> MailLocalisationObject::Read(const std::string& text)
{
    return ReadRecord<MailLocalisationObject>(Json::parse(text, nullptr, false));
}

std::string MailLocalisationObject::Write() const
{
    return ToText(WriteRecord(*this));
}
