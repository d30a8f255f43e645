import java.net.URL;
import java.net.URLClassLoader;
import java.nio.file.Path;

/** Starts the app as a phone does: its classes stand behind a loader of their own, hidden from native threads. */
public final class Phone {
    public static void start(String appClasses, String library) throws Exception {
        URL[] places = {Path.of(appClasses).toUri().toURL()};
        ClassLoader loader = new URLClassLoader(places, Phone.class.getClassLoader());
        Class<?> helper = loader.loadClass("com.zankgame.SorvSDK.SorvHelper");
        helper.getMethod("start", String.class).invoke(null, library);
    }

    public static int threads() {
        return Thread.getAllStackTraces().size();
    }
}
