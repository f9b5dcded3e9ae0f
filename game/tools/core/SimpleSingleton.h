// The one instance of a plain class, made and loaded when it is first asked for.
//
//   class PartMenuSettings : public SimpleSingleton<PartMenuSettings> {
//       void Load() override;
//   };
//   PartMenuSettings::GetInstance().buildPosition
#pragma once

template <class T> class SimpleSingleton {
public:
    static T& GetInstance() {
        static T* instance = nullptr;
        if (!instance) {
            instance = new T;  // known before it loads, so that loading may ask for it; never released
            static_cast<SimpleSingleton*>(instance)->Load();
        }
        return *instance;
    }

protected:
    virtual ~SimpleSingleton() = default;
    virtual void Load() {}
};
