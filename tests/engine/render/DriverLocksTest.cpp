#include <atomic>
#include <dlfcn.h>
#include <future>
#include <gtest/gtest.h>
#include <pthread.h>
#include <thread>

namespace {

TEST(DriverLocksTest, ALockThatADriverDestroysHasBeenLetGoBefore)
{
    auto* destroyAsDriversDo
        = reinterpret_cast<int (*)(pthread_mutex_t*)>(dlsym(RTLD_DEFAULT, "pthread_mutex_destroy"));
    pthread_mutex_t lock = PTHREAD_MUTEX_INITIALIZER;
    std::promise<void> held;
    std::atomic<bool> isLetGo = false;
    std::thread drawing([&] {
        pthread_mutex_lock(&lock);
        held.set_value();
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        isLetGo = true;
        pthread_mutex_unlock(&lock);
    });
    held.get_future().wait();
    destroyAsDriversDo(&lock);
    EXPECT_TRUE(isLetGo);
    drawing.join();
}

}
