import java.io.File;
import java.net.MalformedURLException;
import java.net.URL;
import java.net.URLClassLoader;
import java.util.Arrays;

/** Starts a program as a phone does: only a loader of its own knows its classes. */
public final class Phone {
    private Phone() {}

    /** The arguments: the program's class path, its main class, and its own arguments. */
    public static void main(String[] program)
            throws ReflectiveOperationException, MalformedURLException {
        String[] files = program[0].split(File.pathSeparator);
        URL[] path = new URL[files.length];
        for (int i = 0; i < files.length; ++i) path[i] = new File(files[i]).toURI().toURL();
        ClassLoader own = new URLClassLoader(path, ClassLoader.getPlatformClassLoader());
        Object arguments = Arrays.copyOfRange(program, 2, program.length);
        own.loadClass(program[1]).getMethod("main", String[].class).invoke(null, arguments);
    }
}
