#include "engine/platform/Preferences.h"
#include "engine/base/Log.h"
#include <sqlite3.h>

namespace {

class Statement {
public:
    Statement(sqlite3* database, const char* text) { sqlite3_prepare_v2(database, text, -1, &m_Statement, nullptr); }
    ~Statement() { sqlite3_finalize(m_Statement); }
    operator sqlite3_stmt*() const { return m_Statement; }

private:
    sqlite3_stmt* m_Statement = nullptr;
};

bool Run(sqlite3* database, const char* text)
{
    return sqlite3_exec(database, text, nullptr, nullptr, nullptr) == SQLITE_OK;
}

std::filesystem::path WithEnding(std::filesystem::path file, const char* ending)
{
    return file += ending;
}

}

Preferences::Preferences(Disk& disk, std::filesystem::path file)
    : m_Disk(disk)
    , m_File(std::move(file))
{
    std::error_code error;
    std::filesystem::create_directories(m_File.parent_path(), error);
    auto copy = WithEnding(m_File, ".last");
    // An empty one beside a copy was cut off by the system. The copy of the last good start is better than a player who
    // lost everything.
    if (!Open() || (m_Values.empty() && std::filesystem::exists(copy, error))) {
        Log::Warning("[Preferences] The stored ones are damaged and set aside");
        Close();
        for (const char* part : { "", "-wal", "-shm" })
            std::filesystem::rename(WithEnding(m_File, part), WithEnding(WithEnding(m_File, ".damaged"), part), error);
        std::filesystem::copy_file(copy, m_File, error);
        if (error || !Open()) {
            Log::Error("[Preferences] Their last copy is damaged too");
            std::filesystem::remove(m_File, error);
            Open();
        }
    }
    if (!m_Values.empty())
        m_Disk.Add([this, copy] {
            auto beside = WithEnding(m_File, ".new");
            std::error_code error;
            std::filesystem::remove(beside, error);
            if (!m_Disk.Step("copy preferences"))
                return;
            Statement write(m_Database, "VACUUM INTO ?1");
            sqlite3_bind_text(write, 1, beside.c_str(), -1, SQLITE_STATIC);
            if (sqlite3_step(write) == SQLITE_DONE)
                std::filesystem::rename(beside, copy, error);
        });
}

Preferences::~Preferences()
{
    m_Disk.Wait();
    Close();
}

void Preferences::Close()
{
    sqlite3_close(m_Database);
    m_Database = nullptr;
}

bool Preferences::Open()
{
    if (sqlite3_open(m_File.c_str(), &m_Database) == SQLITE_OK
        && Run(m_Database,
            "PRAGMA journal_mode=WAL;"
            "CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value) WITHOUT ROWID;")) {
        Statement check(m_Database, "PRAGMA quick_check(1)");
        if (sqlite3_step(check) == SQLITE_ROW
            && std::string_view(reinterpret_cast<const char*>(sqlite3_column_text(check, 0))) == "ok") {
            Load();
            return true;
        }
    }
    Close();
    return false;
}

void Preferences::Load()
{
    Statement rows(m_Database, "SELECT key, value FROM preferences");
    while (sqlite3_step(rows) == SQLITE_ROW) {
        auto text = [&](int column) {
            return std::string(reinterpret_cast<const char*>(sqlite3_column_text(rows, column)),
                size_t(sqlite3_column_bytes(rows, column)));
        };
        Value value;
        if (int type = sqlite3_column_type(rows, 1); type == SQLITE_INTEGER)
            value = sqlite3_column_int(rows, 1);
        else if (type == SQLITE_FLOAT)
            value = float(sqlite3_column_double(rows, 1));
        else
            value = text(1);
        m_Values.emplace(text(0), std::move(value));
    }
}

// ---- In memory

template <class T> const T* Preferences::Find(std::string_view key) const
{
    auto found = m_Values.find(key);
    return found == m_Values.end() ? nullptr : std::get_if<T>(&found->second);
}

bool Preferences::Has(std::string_view key) const
{
    return m_Values.find(key) != m_Values.end();
}
int Preferences::GetInt(std::string_view key, int otherwise) const
{
    auto* value = Find<int>(key);
    return value ? *value : otherwise;
}
float Preferences::GetFloat(std::string_view key, float otherwise) const
{
    auto* value = Find<float>(key);
    return value ? *value : otherwise;
}
std::string Preferences::GetText(std::string_view key, std::string_view otherwise) const
{
    auto* value = Find<std::string>(key);
    return value ? *value : std::string(otherwise);
}

void Preferences::SetInt(std::string_view key, int value)
{
    Set(key, value);
}
void Preferences::SetFloat(std::string_view key, float value)
{
    Set(key, value);
}
void Preferences::SetText(std::string_view key, std::string_view value)
{
    Set(key, std::string(value));
}

void Preferences::Set(std::string_view key, Value value)
{
    auto found = m_Values.find(key);
    if (found == m_Values.end())
        found = m_Values.emplace(key, Value()).first;
    else if (found->second == value)
        return;
    found->second = value;
    m_Changes.values.insert_or_assign(found->first, std::move(value));
}

void Preferences::Delete(std::string_view key)
{
    auto found = m_Values.find(key);
    if (found == m_Values.end())
        return;
    m_Changes.values.insert_or_assign(found->first, Value());
    m_Values.erase(found);
}

void Preferences::DeleteAll()
{
    m_Values.clear();
    m_Changes = { .afterWipe = true, .synced = m_Changes.synced };
}

// ---- On the disk

void Preferences::Flush()
{
    if (m_Changes.values.empty() && !m_Changes.afterWipe && !m_Changes.synced)
        return;
    m_IsWaiting = true;
    m_Disk.Add([this, changes = std::exchange(m_Changes, {})] {
        m_IsWaiting = false;
        Write(changes);
    });
}

void Preferences::Write(Changes changes)
{
    if (!changes.afterWipe) {
        changes.values.merge(m_Unwritten.values);
        changes.afterWipe = m_Unwritten.afterWipe;
    }
    m_Unwritten = std::move(changes);
    if (m_Disk.Step("write preferences") && Store(m_Unwritten))
        m_Unwritten = {};
}

// All of them or none.
bool Preferences::Store(const Changes& changes)
{
    std::error_code error;
    if (changes.afterWipe) // nobody comes back from it
        std::filesystem::remove(WithEnding(m_File, ".last"), error);
    bool good = Run(m_Database, changes.synced ? "PRAGMA synchronous=FULL" : "PRAGMA synchronous=NORMAL")
        && Run(m_Database, "BEGIN IMMEDIATE") && (!changes.afterWipe || Run(m_Database, "DELETE FROM preferences"));
    Statement set(m_Database, "INSERT OR REPLACE INTO preferences VALUES (?1, ?2)");
    Statement remove(m_Database, "DELETE FROM preferences WHERE key = ?1");
    for (const auto& [key, value] : changes.values) {
        sqlite3_stmt* statement = value.index() == 0 ? remove : set;
        sqlite3_bind_text(statement, 1, key.data(), int(key.size()), SQLITE_STATIC);
        if (auto* whole = std::get_if<int>(&value))
            sqlite3_bind_int(statement, 2, *whole);
        else if (auto* real = std::get_if<float>(&value))
            sqlite3_bind_double(statement, 2, *real);
        else if (auto* text = std::get_if<std::string>(&value))
            sqlite3_bind_text(statement, 2, text->data(), int(text->size()), SQLITE_STATIC);
        good = good && sqlite3_step(statement) == SQLITE_DONE;
        sqlite3_reset(statement);
    }
    bool alive = m_Disk.Step("commit preferences");
    if (alive && good && Run(m_Database, "COMMIT"))
        return true;
    if (alive)
        Log::Error("[Preferences] Not written, to be tried again: {}", sqlite3_errmsg(m_Database));
    Run(m_Database, "ROLLBACK");
    return false;
}
